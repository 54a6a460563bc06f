import { beforeEach, expect, test } from 'vitest';
import { laCarte } from '../../tests/map';
import type { Reponse } from '../phone/online/http';
import { chercherDesLieux, chercherLaPageSurLesLibraires, lireLeTitreDeLaPage } from './place-search';
import { positionApprochee } from './position';

const LYON = { latitude: 45.7578, longitude: 4.832 };
const ARTICLE = 'https://www.leslibraires.fr/article/9782070360024';
const LIVRE = 'https://www.leslibraires.fr/livre/1-la-mer';

let demandes: string[];

/** Answers in turn, the last one for good. */
function repondre(...reponses: Reponse[]): void {
  demandes = [];
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = {
    reponses: {
      http: (adresse) => {
        demandes.push(adresse);
        return reponses[Math.min(demandes.length, reponses.length) - 1]!;
      },
    },
  };
}

function page(texte: string, statut = 200, adresse = ''): Reponse {
  return { statut, adresse, texte };
}

function librairie(name: string, latitude: number) {
  return { geometry: { coordinates: [4.83, latitude] }, properties: { name } };
}

beforeEach(() => repondre({ raison: 'reseau' }));

test('the nearest bookshops come first, five at most, and the reader is placed only roughly', async () => {
  const latitudes = [45.9, 45.76, 46.2, 45.8, 47, 46, 45.77];
  repondre(page(JSON.stringify({ features: latitudes.map((latitude) => librairie(`À ${latitude}`, latitude)) })));
  const lieux = await chercherDesLieux(' librairie ', { position: LYON });
  expect(lieux?.map(({ nom }) => nom)).toEqual(['À 45.76', 'À 45.77', 'À 45.8', 'À 45.9', 'À 46']);
  expect(demandes).toEqual([expect.stringContaining('q=librairie&')]);
  expect(demandes[0]).toMatch(/&lat=45.76&lon=4.83$/);
});

test('the map knows who asks', async () => {
  const carte = laCarte({ nom: 'La Mer', latitude: 45.9, longitude: 4.8 });
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = { reponses: { http: carte.http } };
  expect(await chercherDesLieux('librairie')).toMatchObject([{ nom: 'La Mer' }]);
});

test('one letter looks for nothing', async () => {
  expect(await chercherDesLieux(' a ')).toEqual([]);
  expect(demandes).toEqual([]);
});

test.each<[string, Reponse]>([
  ['no network', { raison: 'reseau' }],
  ['an error', page('{"features":[{}]}', 500)],
  ['something else', page('<html>')],
])('a search that meets %s is no answer', async (_, reponse) => {
  repondre(reponse);
  expect(await chercherDesLieux('librairie')).toBeNull();
  expect(await lireLeTitreDeLaPage('la-mer.fr')).toBe('');
});

test.each<[string, Reponse[], string | null, number]>([
  ['knows the book', [page('', 200, LIVRE)], LIVRE, 1],
  ['refuses the first visit', [page('', 503), page('', 200, LIVRE)], LIVRE, 2],
  ['refuses twice', [page('', 503)], null, 2],
  ['can’t be reached at first', [{ raison: 'reseau' }, page('', 200, LIVRE)], LIVRE, 2],
  ['takes too long', [{ raison: 'delai' }, page('', 200, LIVRE)], null, 1],
  ['doesn’t know the book', [page('', 404), page('', 200, LIVRE)], null, 1],
  ['leads elsewhere', [page('', 200, 'https://www.leslibraires.fr/')], null, 1],
])('the bookshops’ site %s', async (_, reponses, trouvee, visites) => {
  repondre(...reponses);
  expect(await chercherLaPageSurLesLibraires(ARTICLE)).toBe(trouvee);
  expect(demandes).toHaveLength(visites);
});

test('the position is asked for once in ten minutes, and a refusal is no answer', async () => {
  const demander = (position: typeof LYON | null, minutes: number) => {
    globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = { reponses: { position } };
    return positionApprochee(minutes * 60_000);
  };
  expect(await demander(null, 0)).toBeNull();
  expect(await demander(LYON, 1)).toEqual({ latitude: 45.76, longitude: 4.83 });
  expect(await demander({ latitude: 48.85, longitude: 2.35 }, 10)).toEqual({ latitude: 45.76, longitude: 4.83 });
  expect(await demander({ latitude: 48.85, longitude: 2.35 }, 11)).toEqual({ latitude: 48.85, longitude: 2.35 });
});
