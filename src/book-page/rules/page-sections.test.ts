import { expect, test } from 'vitest';
import {
  champsDeLEdition,
  enRangees,
  faitsDuLivre,
  phraseDuSupport,
  planDeLaFiche,
  titreSansCesure,
  titresSecondaires,
} from './page-sections';

test('a title never breaks at its own hyphens', () => {
  expect(titreSansCesure('Arc-en-ciel - et - mer')).toBe('Arc-\u2060en-\u2060ciel - et - mer');
});

test('the original title shows when it tells something new', () => {
  const titre = 'L’Été à Rome';
  expect(titresSecondaires({ titre, titreOriginal: 'l ete a ROME !', translitteration: null })).toEqual([]);
  expect(titresSecondaires({ titre, titreOriginal: ' Лето ', translitteration: 'Leto' })).toEqual(['Лето', 'Leto']);
});

test('only what is known of a book is listed', () => {
  expect(faitsDuLivre({ genre: ' ', serie: null, themes: [' la mer ', ' ', 'exil'] })).toEqual([
    { nom: 'Thèmes', valeur: 'la mer · exil' },
  ]);
  expect(faitsDuLivre({ genre: 'Poésie', langueOriginale: 'Russe' }).map(({ nom }) => nom)).toEqual([
    'Genre',
    'Langue d’origine',
  ]);
  expect(faitsDuLivre(null)).toEqual([]);
});

function plan(livre: Parameters<typeof planDeLaFiche>[0]): [string, string] {
  const { ordre, quandTuVoudras } = planDeLaFiche(livre);
  return [ordre.join(' '), quandTuVoudras.map(({ cle }) => cle).join(' ')];
}

const TOUT = { impression: true, carnet: true, etageres: true, histoire: true, resume: true, faits: true };

test.each<[string, Parameters<typeof planDeLaFiche>[0], [string, string]]>([
  ['a new book', { etat: 'À lire' }, ['auteur exemplaire quandTuVoudras', 'trace resume ranger raconter']],
  [
    'a book in progress',
    { etat: 'En cours', rempli: { ...TOUT, impression: false } },
    ['carnet livre auteur etageres exemplaire quandTuVoudras', 'impression'],
  ],
  [
    'a full page has nothing left to ask',
    { etat: 'En cours', rempli: TOUT, memeVeine: true },
    ['impression carnet livre auteur etageres exemplaire', ''],
  ],
  [
    'a finished book',
    { etat: 'Lu', rempli: TOUT, memeVeine: true },
    ['impression carnet livre auteur etageres exemplaire quandTuVoudras memeVeine', 'relire'],
  ],
  [
    'a finished book that has left home',
    { etat: 'Lu', parti: true, rempli: { etageres: true }, memeVeine: true },
    ['impression auteur exemplaire quandTuVoudras memeVeine', 'trace resume raconter'],
  ],
])('the page of %s', (_, livre, attendu) => {
  expect(plan(livre)).toEqual(attendu);
});

test.each([
  ['Papier', 'support | editeur | anneeEdition langueEdition | collection format | pages | isbn'],
  ['Numérique', 'support | editeur | anneeEdition langueEdition | collection format | isbn'],
  ['Audio', 'support | editeur | anneeEdition langueEdition | dureeMinutes | isbn'],
])('the form of a copy: %s', (support, rangees) => {
  expect(
    enRangees(champsDeLEdition(support))
      .map((rangee) => rangee.join(' '))
      .join(' | '),
  ).toBe(rangees);
});

test('the page reached is said not to become minutes, for the copy that is being read', () => {
  const livre = { etatLecture: 'En cours' as const, pageAtteinte: 120, exemplaireId: 'E1' };
  const phrase = 'Ta lecture en est à la p. 120 : elle ne se convertit pas en durée.';
  expect(phraseDuSupport(livre, { id: 'E1' })).toBe(phrase);
  expect(phraseDuSupport({ ...livre, exemplaireId: null }, { id: 'E2' })).toBe(phrase);
  expect(phraseDuSupport(livre, { id: 'E2' })).toBe('');
  expect(phraseDuSupport({ ...livre, etatLecture: 'À lire' }, { id: 'E1' })).toBe('');
  expect(phraseDuSupport({ ...livre, pageAtteinte: 0 }, null)).toBe('');
});
