import { expect, test } from 'vitest';
import { chercherDansLaListe } from '../../store/rules/search';
import {
  attendLaPhoto,
  CARNET_AU_REPOS,
  champsDeLaTrace,
  comparerLesDates,
  dateDuCarnet,
  entreeEnregistrable,
  entreesCachees,
  entreesVisibles,
  type FiltreDuCarnet,
  motsDepuisTexte,
  motsDuType,
  repereDeLaTrace,
  type TraceEnEcriture,
  texteCherchableDeLEntree,
  traceDicible,
  unReglageDuCarnetEstPose,
} from './traces';

test.each<[string, TraceEnEcriture | null, boolean]>([
  ['nothing', null, false],
  ['a quotation of spaces', { type: 'citation', texte: '   ' }, false],
  ['a note', { type: 'note', texte: 'Relire la fin' }, true],
  ['a voice without words', { type: 'voix', son: 'voix-1.m4a' }, true],
  ['a voice without sound', { type: 'voix', texte: 'Relire la fin', son: ' ' }, false],
  ['a caption without its photo', { type: 'photo', texte: 'La marge' }, false],
])('%s can be saved: %s', (_, trace, attendu) => {
  expect(entreeEnregistrable(trace)).toBe(attendu);
});

test('a photo trace waits for its photo, and only words can be read out', () => {
  expect(attendLaPhoto({ type: 'photo', photo: ' ' })).toBe(true);
  expect(attendLaPhoto({ type: 'note' })).toBe(false);
  expect(traceDicible({ type: 'note', texte: 'Relire' })).toBe(true);
  expect(traceDicible({ type: 'voix', texte: 'Relire' })).toBe(false);
});

test('an unknown kind speaks like a note', () => {
  expect([motsDuType('voix').plusieurs, motsDuType('dessin').un, motsDuType(null).un]).toEqual([
    'voix',
    'note',
    'note',
  ]);
});

const TRACE = {
  texte: 'Relire la fin',
  repere: '',
  themes: ['exil'],
  livre: { titre: 'La Nuit', auteurs: ['Ana Lune'] },
};

test('a search looks into the trace and its book, the book first', () => {
  expect(texteCherchableDeLEntree(TRACE)).toBe('Relire la fin exil La Nuit Ana Lune');
  const citeLaNuit = { ...TRACE, texte: 'Toute la nuit', livre: { titre: 'Le Jour', auteurs: [] } };
  expect(chercherDansLaListe([citeLaNuit, TRACE], 'nuit', champsDeLaTrace)).toEqual([TRACE, citeLaNuit]);
});

test('traces of one instant always stand in the same order', () => {
  const traces = [
    { id: 'C-2', dateCreation: '2025-03-01' },
    { id: 'C-1', dateCreation: '2025-03-01' },
    { id: 'C-4', dateCreation: '2024-03-01' },
    { id: 'C-3' },
  ];
  expect(traces.sort(comparerLesDates).map(({ id }) => id)).toEqual(['C-3', 'C-4', 'C-1', 'C-2']);
});

test.each<[Partial<FiltreDuCarnet>, boolean]>([
  [{ chercheOuverte: true }, false],
  [{ recherche: '  ' }, false],
  [{ recherche: 'a' }, true],
  [{ triLivre: 'titre' }, true],
  [{ type: 'note' }, true],
  [{ themes: ['exil'] }, true],
  [{ inverse: true }, true],
])('the filter with %j hides or moves something: %s', (reglage, pose) => {
  expect(unReglageDuCarnetEstPose({ ...CARNET_AU_REPOS, ...reglage })).toBe(pose);
});

test('lists and their ends', () => {
  expect(motsDepuisTexte('amour, , exil ,')).toEqual(['amour', 'exil']);
  expect([entreesVisibles([1, 2, 3], false, 2), entreesVisibles([1, 2, 3], true, 2)]).toEqual([
    [1, 2],
    [1, 2, 3],
  ]);
  expect([entreesCachees([1, 2, 3], 2), entreesCachees([1, 2, 3], 5)]).toEqual([1, 0]);
});

test('a bare number is a page, but not in a book that is listened to', () => {
  expect(repereDeLaTrace({ repere: ' 45 ', support: 'Papier' })).toBe('p. 45');
  expect(repereDeLaTrace({ repere: '45', support: 'Audio' })).toBe('45');
  expect(repereDeLaTrace({ repere: 'ch. 3' })).toBe('ch. 3');
});

test.each<[string, string]>([
  ['2025-03-01T10:00:00Z', '1 mars'],
  ['2024-03-31T23:30:00Z', '31 mars 2024'],
  ['2025-13-01', ''],
  ['hier', ''],
])('the short date of %s', (texte, date) => {
  expect(dateDuCarnet(texte, new Date(2025, 5, 20))).toBe(date);
});
