import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { internetDe, RELAIS, RelaisDuBanc } from '../../../tests/relay';
import {
  adresseDeLaPorte,
  choisirLAuteurDuJour,
  decouvrir,
  lireLaCouverture,
  lireLaPile,
  proposerDuJour,
} from './doors';
import { laSessionEstLa, reglageDuRelais } from './session';

const PHOTO = '/9j/4AAQ';
const LIVRES = [{ n: 1, titre: 'Germinal', auteur: 'Émile Zola', etat: 'a-lire' }];
const ACCES = { adresse: `${RELAIS}/lire-couverture`, jeton: 'un' };
let relais: RelaisDuBanc;

beforeEach(async () => {
  relais = new RelaisDuBanc();
  relais.ouvrirUneSession('lea@exemple.fr', 'un');
  vi.stubGlobal('fetch', internetDe(relais));
  globalThis.__PAGELIN_DISQUE__!.secrets.set(
    'pagelin.session',
    JSON.stringify({ jeton: 'un', adresse: 'lea@exemple.fr' }),
  );
  expect(await reglageDuRelais()).toEqual(ACCES);
});

afterEach(() => void vi.useRealTimers());

test.each([
  ['https://r.fr/lire-couverture', 'lire-pile', 'https://r.fr/lire-pile'],
  [' https://r.fr/v1/lire-couverture?a=b/c ', 'decouvrir', 'https://r.fr/v1/decouvrir?a=b/c'],
  ['https://r.fr#ici', 'decouvrir', 'https://r.fr/decouvrir#ici'],
  ['https://r.fr/v1/', 'decouvrir', 'https://r.fr/v1/decouvrir'],
  ['http://r.fr/lire-couverture', 'lire-pile', ''],
  ['https://r.fr/a b', 'lire-pile', ''],
  ['https://r.fr/lire-couverture', '../compte', ''],
])('beside %s, the door %s stands at "%s"', (couverture, porte, attendue) => {
  expect(adresseDeLaPorte(couverture, porte)).toBe(attendue);
});

test('the five doors bring back clean records', async () => {
  const lue = { titre: null, auteur: ' Émile Zola ', editeur: ' Le  Livre\nde Poche ' };
  relais.impose.set('/lire-couverture', { statut: 200, corps: lue });
  expect(await lireLaCouverture(PHOTO, ACCES)).toEqual({
    ok: true,
    titre: '',
    auteur: 'Émile Zola',
    editeur: 'Le Livre de Poche',
  });
  expect(await lireLaPile(PHOTO, ACCES)).toMatchObject({ ok: true, tranches: [{ complet: true }, {}], sansTexte: 1 });
  expect(await proposerDuJour(LIVRES, ACCES, { gouts: ['Polar'] })).toMatchObject({
    ok: true,
    prochaines: [{ n: 1 }],
    decouvertes: [{ titre: 'La Curée' }],
    univers: [],
  });
  expect(await decouvrir([], 'La mer', ACCES, null, 'ailleurs')).toMatchObject({ ok: true, decouvertes: [{}, {}] });
  const choix = { n: 'deux', pourquoi: ' Pour elle. ', livres: ['Indiana', 3, null] };
  relais.impose.set('/auteur-du-jour', { statut: 200, corps: choix });
  expect(await choisirLAuteurDuJour({ candidats: [{ n: 1 }, { n: 2 }] }, ACCES)).toEqual({
    ok: true,
    n: 'deux',
    pourquoi: 'Pour elle.',
    livres: ['Indiana'],
  });
  expect(relais.recues).toEqual([
    { methode: 'POST', chemin: '/lire-couverture', jeton: 'un', corps: { image: PHOTO } },
    { methode: 'POST', chemin: '/lire-pile', jeton: 'un', corps: { image: PHOTO } },
    {
      methode: 'POST',
      chemin: '/proposer-du-jour',
      jeton: 'un',
      corps: { livres: LIVRES, lecteur: { gouts: ['Polar'] } },
    },
    { methode: 'POST', chemin: '/decouvrir', jeton: 'un', corps: { livres: [], envie: 'La mer', sorte: 'fiche' } },
    { methode: 'POST', chemin: '/auteur-du-jour', jeton: 'un', corps: { candidats: [{ n: 1 }, { n: 2 }] } },
  ]);
});

const beaucoup = Array.from({ length: 3001 }, (_, n) => ({ n }));
const sansJeton = { ...ACCES, jeton: ' ' };

test.each([
  ['no photo', 'rien-lu', () => lireLaCouverture('', ACCES)],
  ['no session', 'reglage', () => lireLaPile(PHOTO, sansJeton)],
  ['no relay', 'reglage', () => lireLaCouverture(PHOTO, { ...ACCES, adresse: '/lire-couverture' })],
  ['no book to start from', 'vide', () => proposerDuJour([], ACCES)],
  ['too many books', 'reglage', () => decouvrir(beaucoup, 'La mer', ACCES)],
  ['a wish of spaces', 'envie', () => decouvrir(LIVRES, ' \n ', ACCES)],
  ['one author to choose from', 'vide', () => choisirLAuteurDuJour({ candidats: [{ n: 1 }] }, ACCES)],
])('%s: "%s", and nothing leaves', async (_, raison, demander) => {
  expect(await demander()).toEqual({ ok: false, raison });
  expect(relais.recues).toEqual([]);
});

test('three thousand books and a wish of 600 characters still leave, emojis counted as one', async () => {
  expect(await decouvrir(beaucoup.slice(1), `${'📚'.repeat(599)}\n ab`, ACCES)).toMatchObject({ ok: true });
  expect(relais.recues[0]?.corps.envie).toBe(`${'📚'.repeat(599)} `);
});

const couverture = () => lireLaCouverture(PHOTO, ACCES);
const journee = () => proposerDuJour(LIVRES, ACCES);

test.each<[string, number, unknown, () => Promise<object>]>([
  ['plafond', 429, {}, couverture],
  ['rien', 429, { erreur: 'rien' }, journee],
  ['rien-lu', 422, { erreur: 'refus' }, couverture],
  ['reglage', 413, '', couverture],
  ['sans-reponse', 502, '<html>', couverture],
  ['ia', 502, { erreur: 'ia' }, journee],
  ['ia', 200, 'Bonjour', journee],
  ['rien-lu', 200, 'Bonjour', couverture],
  ['rien-lu', 200, { titre: ' ', erreur: 'session' }, couverture],
  ['rien', 200, { prochaines: [], decouvertes: [] }, journee],
  ['rien-lu', 200, { tranches: [{ titre: '' }], sansTexte: 2.5 }, () => lireLaPile(PHOTO, ACCES)],
])('"%s" when the relay answers %i and %j', async (raison, statut, corps, demander) => {
  for (const porte of ['/lire-couverture', '/lire-pile', '/proposer-du-jour'])
    relais.impose.set(porte, { statut, corps });
  expect(await demander()).toEqual({ ok: false, raison });
  expect(laSessionEstLa()).toBe(true);
});

test('a session that a door refuses is forgotten, so that the reader can sign in again', async () => {
  relais.fermerLesSessions();
  expect(await couverture()).toEqual({ ok: false, raison: 'session' });
  expect(laSessionEstLa()).toBe(false);
});

/** An answer that begins after `debut` ms and ends after `duree` more; never, without it. */
function internetLent(debut: number, duree?: number): typeof fetch {
  return (_, { signal } = {}) =>
    new Promise((repondre, echouer) => {
      signal?.addEventListener('abort', () => echouer(new Error('abort')));
      const corps = new ReadableStream({
        start(flux) {
          signal?.addEventListener('abort', () => flux.error(new Error('abort')));
          if (duree === undefined) return;
          setTimeout(() => {
            flux.enqueue(new TextEncoder().encode('{"titre":"Germinal"}'));
            flux.close();
          }, debut + duree);
        },
      });
      setTimeout(() => repondre(new Response(corps)), debut);
    });
}

test.each<[string, number, number | undefined, number, object]>([
  ['a slow answer is waited for', 44_000, 44_000, 88_000, { ok: true, titre: 'Germinal' }],
  ['no answer', 46_000, 0, 45_000, { ok: false, raison: 'delai' }],
  ['an answer that stops half-way', 44_000, undefined, 89_000, { ok: false, raison: 'delai' }],
])('%s', async (_, debut, duree, attente, attendu) => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', internetLent(debut, duree));
  const fini = vi.fn();
  const lecture = couverture().then((reponse) => {
    fini();
    return reponse;
  });
  await vi.advanceTimersByTimeAsync(attente - 1);
  expect(fini).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(fini).toHaveBeenCalled();
  expect(await lecture).toMatchObject(attendu);
});
