import { expect, test } from 'vitest';
import { continentDuPays, listeDesPays, paysDeLaNationalite } from './countries';

test.each<[string, string[]]>([
  ['française', ['France']],
  ['Russo-belge', ['Russie', 'Belgique']],
  ['Française, Italienne, française', ['France', 'Italie']],
  ['belgique', ['Belgique']],
  ['République tchèque', ['Tchéquie']],
  ['martienne', []],
  ['constructor', []],
  ['', []],
])('%s comes from %j', (nationalite, pays) => {
  expect(paysDeLaNationalite(nationalite)).toEqual(pays);
});

test('a country stands on one continent, and only under its usual name', () => {
  expect(continentDuPays('Japon')).toBe('Asie');
  expect(continentDuPays('japon')).toBeNull();
});

test('a stored list keeps its names only', () => {
  expect(listeDesPays('["France", " ", 3, null]')).toEqual(['France']);
  expect(listeDesPays('France')).toEqual([]);
});
