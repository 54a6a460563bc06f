import { expect, test } from 'vitest';
import { listeDepuisJson, objetDuJson } from './json';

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
