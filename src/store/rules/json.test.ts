import { expect, test } from 'vitest';
import { listeDepuisJson, objetDuJson, selonLeModele } from './json';

test.each<[unknown, unknown]>([
  ['[1,2]', [1, 2]],
  ['{"a":1}', { a: 1 }],
  ['42', null],
  ['null', null],
  ['not json', null],
  [' ', null],
  [undefined, null],
  [7, null],
])('%j gives %j', (valeur, lu) => {
  expect(objetDuJson(valeur)).toEqual(lu);
});

test('a damaged list reads as an empty one', () => {
  expect(listeDepuisJson('["Forêt"]')).toEqual(['Forêt']);
  expect(listeDepuisJson('["Forêt"')).toEqual([]);
  expect(listeDepuisJson('{"0":"Forêt"}')).toEqual([]);
});

test('a record that an earlier version stored keeps what this one still knows', () => {
  const modele = { titre: '', themes: [], pages: 0, collections: [{ nom: 'Poche' }], statut: 'Lu' };
  const lu = {
    titre: 'Germinal',
    themes: ['mine', { nom: 'feu' }],
    pages: '12',
    collections: [{ nom: 'Folio' }],
    vieux: 1,
  };
  expect(selonLeModele(modele, lu)).toEqual({
    titre: 'Germinal',
    themes: [],
    pages: 0,
    collections: [{ nom: 'Folio' }],
    statut: 'Lu',
  });
  expect(selonLeModele(modele, { collections: [{ titre: 'Folio' }] })).toEqual(modele);
});
