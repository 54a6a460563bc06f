import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type EncyclopedieDuBanc, lEncyclopedie } from '../../../tests/encyclopedia/encyclopedia';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { ecrireReglage } from '../../store/database/setting-rows';
import { chargerAuteur, trouverOuCreerAuteur } from '../../store/people/persons';
import {
  chargerMaison,
  maisonsJamaisDemandees,
  modifierMaison,
  trouverOuCreerEditeur,
} from '../../store/people/publishers';
import { lesPassesDeWikidata, passeDesGenres, passeDesMaisons, REGLAGE_DES_GENRES } from './background-passes';

let sites: EncyclopedieDuBanc;

beforeEach(() => {
  viderLaBibliotheque();
  ecrireReglage(REGLAGE_DES_GENRES, '');
  sites = lEncyclopedie();
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = { reponses: { http: sites.http } };
});

afterEach(() => {
  vi.useRealTimers();
});

const enAttente = () => maisonsJamaisDemandees().map(({ nom }) => nom);

test('genders are asked for until an answer comes, and never again', async () => {
  const id = trouverOuCreerAuteur('Maëlle Kervadec', { wikidata: 'Q2001' })!;
  trouverOuCreerAuteur('Sans Genre', { wikidata: 'Q905' });
  sites.panne = () => 'reseau';
  expect(await lesPassesDeWikidata()).toBe(0);

  sites.panne = () => false;
  expect(await lesPassesDeWikidata()).toBe(1);
  expect(chargerAuteur(id)?.genrePersonne).toBe('Féminin');
  expect(await passeDesGenres()).toBe(0);
  expect(sites.demandes).toHaveLength(2);
});

test('the genders of a large library are asked in addresses that the service accepts', async () => {
  for (let rang = 0; rang < 700; rang += 1)
    trouverOuCreerAuteur(`Auteur ${rang}`, { wikidata: `Q${100_000_000 + rang}` });
  trouverOuCreerAuteur('Maëlle Kervadec', { wikidata: 'Q2001' });
  expect(await passeDesGenres()).toBe(1);
  expect(Math.max(...sites.demandes.map((adresse) => encodeURI(adresse).length))).toBeLessThan(7000);
});

test('publishers are taken up where the network was lost, and what the reader gave stays', async () => {
  const [, , pocket] = ['Abri', 'Mousse', 'Pocket'].map(trouverOuCreerEditeur);
  modifierMaison(pocket!, { logo: 'file:///documents/maison.jpg' });
  sites.panne = (adresse) => adresse.includes('Mousse') && 'reseau';
  expect(await passeDesMaisons({ attente: 0 })).toBe(0);
  expect(enAttente()).toEqual(['Mousse', 'Pocket']);

  sites.panne = () => false;
  expect(await passeDesMaisons({ attente: 0 })).toBe(1);
  expect(chargerMaison(pocket!)).toMatchObject({ ville: 'Paris', logo: 'file:///documents/maison.jpg' });
  expect(enAttente()).toEqual([]);
});

test('the publishers of a large library are all asked about, however often the sites ask to wait', async () => {
  vi.useFakeTimers();
  for (let rang = 0; rang < 250; rang += 1) trouverOuCreerEditeur(`Éditeur ${rang}`);
  trouverOuCreerEditeur('Pocket');
  const passe = passeDesMaisons({ attente: 0 });
  await vi.runAllTimersAsync();
  expect(await passe).toBe(1);
  expect(enAttente()).toEqual([]);
});

test('a publisher renamed while the answer travels doesn’t get the facts of its former name', async () => {
  const id = trouverOuCreerEditeur('Pocket')!;
  const lacher = sites.retenir();
  const passe = passeDesMaisons({ attente: 0 });
  modifierMaison(id, { nom: 'Le Lierre' });
  lacher();
  expect(await passe).toBe(0);
  expect([chargerMaison(id)?.ville, enAttente()]).toEqual([null, ['Le Lierre']]);
});
