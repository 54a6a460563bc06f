import { expect, test } from 'vitest';
import {
  apresPasPourMoi,
  type DecouvertesVerifiees,
  decouvertePropre,
  decouverteSansLivreRelue,
  epingleRelue,
  epinglesRelues,
  etatDeLAccord,
  propositionDuJourRelue,
  verifieesRelues,
  voisinesDeLaDecouverte,
} from './kept-discoveries';

const LE = '2026-03-10T09:00:00.000Z';

const LIVRE = { titre: 'La Mer', auteur: 'Ana Lune', livreId: 'B-1', traits: [3], resumeLu: true };

test('only a clear answer is one', () => {
  expect(['oui', 'non', 'OUI', null].map(etatDeLAccord)).toEqual(['oui', 'non', '', '']);
});

test('a stored check belongs to one request, and loses what is damaged', () => {
  const verifiees = {
    le: LE,
    livres: [{ ...LIVRE, cle: 'fausse', retiree: 'oui', lien: ' ', resume: 12 }, { titre: 'Nuit', auteur: ' ' }, null],
    introuvables: -1,
    dejaLa: 2,
    nomsIntrouvables: [{ titre: ' Le   Lac ', auteur: 3 }, {}],
  };
  expect(verifieesRelues(JSON.stringify(verifiees), LE)).toEqual({
    le: LE,
    livres: [
      expect.objectContaining({
        cle: 'mer|lune',
        source: 'Open Library',
        resume: '',
        resumeLu: true,
        retiree: false,
        lien: null,
      }),
    ],
    introuvables: 0,
    dejaLa: 2,
    sansReponse: 0,
    nomsIntrouvables: [{ titre: 'Le Lac', auteur: '' }],
  });
  expect(verifieesRelues(verifiees, '2026-03-11T09:00:00.000Z')).toBeNull();
});

test('the proposal of a day', () => {
  const proposition = {
    jour: '2026-03-10',
    le: LE,
    prochaines: [{ livreId: 'B-1', pourquoi: ' ' }, { livreId: '' }, 'B-2'],
    decouvertes: [LIVRE, { titre: 'Nuit' }],
    univers: ['Mer', 'mer'],
    verifiees: { le: 'avant', livres: [] },
  };
  expect(propositionDuJourRelue(proposition)).toEqual({
    jour: '2026-03-10',
    le: LE,
    prochaines: [{ livreId: 'B-1', pourquoi: null }],
    decouvertes: [LIVRE],
    univers: ['Mer'],
  });
  expect(propositionDuJourRelue({ ...proposition, jour: 'mardi' })).toBeNull();
  expect(propositionDuJourRelue('{')).toBeNull();
});

test('a book set aside takes along those that start from the same book', () => {
  const livre = (cle: string, livreId: string | null) => ({ cle, livreId, retiree: false });
  const verifiees = {
    le: LE,
    livres: [livre('a', 'B-1'), livre('b', null), livre('c', 'B-1'), livre('d', null)],
  } as unknown as DecouvertesVerifiees;
  expect(voisinesDeLaDecouverte(verifiees, 'c')).toEqual(['c', 'a']);
  expect(voisinesDeLaDecouverte(verifiees, 'b')).toEqual(['b']);
  expect(voisinesDeLaDecouverte(verifiees, 'z')).toEqual([]);
  expect(apresPasPourMoi(verifiees, ['c', 'a']).livres.map(({ retiree }) => retiree)).toEqual([
    true,
    false,
    true,
    false,
  ]);
});

test('the discovery of a reader without books', () => {
  const primee = { ...LIVRE, prime: 'Il a reçu le prix Goncourt en 2024.' };
  const entree = {
    jour: '2026-03-10',
    demandee: 'ia',
    source: 'primes',
    verifiees: { livres: [primee, {}] },
    montres: ['a', 1],
  };
  expect(decouverteSansLivreRelue(entree)).toEqual({
    ...entree,
    verifiees: { livres: [primee] },
    choisi: null,
    montres: ['a'],
  });
  expect(decouverteSansLivreRelue({ ...entree, source: 'hasard' })).toBeNull();
  expect(decouverteSansLivreRelue({ ...entree, verifiees: null })).toBeNull();
});

test('the discovery about an author', () => {
  const decouverte = { jour: '2026-03-10', repere: 'auteur', auteurId: ' A-1 ', texte: ' Né ici. ' };
  expect(decouvertePropre(decouverte)).toEqual({
    jour: '2026-03-10',
    repere: 'auteur',
    auteurId: 'A-1',
    texte: 'Né ici.',
    source: { titre: '', consulteLe: '' },
  });
  expect(decouvertePropre({ ...decouverte, repere: 'lune' })).toBeNull();
  expect(decouvertePropre({ ...decouverte, auteurId: ' ' })).toBeNull();
});

test('a pin of authors keeps those without a book, a pin of books does not', () => {
  const ana = { auteur: ' Ana Lune ', sansLivre: true, personne: { nomAffichage: ' Ana ', metiers: 3, autre: 1 } };
  const epingle = { le: LE, sorte: 'auteur', montrees: [ana, { ...LIVRE, personne: null }] };
  const relue = epingleRelue(epingle);
  expect(relue?.montrees).toEqual([
    expect.objectContaining({ cle: 'auteur|Ana Lune', auteur: 'Ana Lune', sansLivre: true }),
    expect.objectContaining({ titre: 'La Mer', personne: null }),
  ]);
  expect(relue?.montrees[0]?.personne).toMatchObject({ nomAffichage: 'Ana', metiers: '', nationalite: '' });
  expect(epingleRelue({ ...epingle, sorte: 'livre' })?.montrees).toHaveLength(1);
  expect(epingleRelue({ ...epingle, sorte: 'livre', montrees: [ana] })).toBeNull();
});

test('pins under a key that names something', () => {
  const epingle = { le: LE, montrees: [LIVRE] };
  const epingles = { 'livre:B-1': epingle, 'livre:': epingle, lune: epingle, 'auteur:A-1': { montrees: [LIVRE] } };
  expect(Object.keys(epinglesRelues(JSON.stringify(epingles)))).toEqual(['livre:B-1']);
  expect(epinglesRelues('[]')).toEqual({});
  expect(epinglesRelues('abc')).toEqual({});

  const beaucoup = Object.fromEntries(Array.from({ length: 201 }, (_, rang) => [`livre:${rang}-`, epingle]));
  expect(Object.keys(epinglesRelues(beaucoup))).toHaveLength(200);
});
