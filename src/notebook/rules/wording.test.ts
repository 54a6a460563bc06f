import { expect, test } from 'vitest';
import {
  enCoursDAbord,
  lienDesTracesDuLivre,
  ligneDeLaCarteDeLaPage,
  messageDeLaTraceGardee,
  titreDeLaTrace,
} from './wording';

test('the books being read are offered first, each group in its order', () => {
  const livres = [...'AbCd'].map((id) => ({ id, enCours: id === id.toLowerCase() }));
  expect(
    enCoursDAbord(livres)
      .map(({ id }) => id)
      .join(''),
  ).toBe('bdAC');
});

test('a kept trace is named', () => {
  expect(messageDeLaTraceGardee('voix')).toBe('Voix gardée');
  expect(messageDeLaTraceGardee('dessin')).toBe('Trace gardée');
});

test('the book of a trace is told in a line', () => {
  expect(ligneDeLaCarteDeLaPage({ auteurs: ['Ana Sol', '', 'Paul Roc'], etatLecture: 'En cours' })).toBe(
    'Ana Sol, Paul Roc · en cours',
  );
  expect(ligneDeLaCarteDeLaPage({ auteurs: [], etatLecture: 'À lire' })).toBe('à lire');
});

test('a trace on its own page is named by its kind and its day', () => {
  const maintenant = new Date(2025, 5, 20);
  expect(titreDeLaTrace({ type: 'citation', dateCreation: '2025-03-03T10:00:00Z' }, maintenant)).toBe(
    'Citation · 3 mars',
  );
  expect(titreDeLaTrace({ type: 'dessin', dateCreation: '' }, maintenant)).toBe('Note');
  expect([1, 2, 1000].map(lienDesTracesDuLivre)).toEqual([
    '',
    'Les 2 traces de ce livre',
    'Les 1\u202F000 traces de ce livre',
  ]);
});
