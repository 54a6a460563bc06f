import { expect, test } from 'vitest';
import { type PlaceDuTitre, partQuiTient } from './fitting';

const PLACE = { largeur: 174, corps: 24, echelle: 1, uneLigne: true };

test.each<[string, string, Partial<PlaceDuTitre>, number]>([
  ['a short title keeps its size', 'Réglages', {}, 1],
  ['so does any title before its place is known', 'Dans la même veine', { largeur: 0 }, 1],
  ['a long one shrinks to its line', 'Dans la même veine', {}, 0.75],
  ['unless it may take several', 'Dans la même veine', { uneLigne: false }, 1],
  ['in large print a word stays whole', 'Cartographie', { uneLigne: false, echelle: 2 }, 0.57],
  ['and so does a compound that may not be broken', 'Monte-\u2060Cristo', { uneLigne: false, echelle: 2 }, 0.55],
  ['one that no size would save keeps its own', 'À la recherche du temps perdu, tome premier', {}, 1],
  ['an empty one', '', {}, 1],
])('%s', (_, texte, place, part) => {
  expect(partQuiTient(texte, { ...PLACE, ...place })).toBeCloseTo(part, 1);
});
