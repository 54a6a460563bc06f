import { expect, test } from 'vitest';
import { enCoursDAbord, ligneDeLaCarteDeLaPage, messageDeLaTraceGardee } from './wording';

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
