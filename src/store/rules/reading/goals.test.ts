import { expect, test } from 'vitest';
import {
  laPastilleChoisie,
  lesBoutonsDuReglage,
  memoriserObjectif,
  objectifAutreVoisin,
  objectifsEnregistres,
  objectifsProposes,
  texteObjectif,
} from './goals';

test.each<[string | null, string | null, ReturnType<typeof objectifsEnregistres>]>([
  [null, null, { dernier: 15, recents: [15, 30, 45], connu: false }],
  ['30', '[30,30,45,60]', { dernier: 30, recents: [30, 45, 60], connu: true }],
  ['sans', '[30,45]', { dernier: null, recents: [15, 30, 45], connu: true }],
  ['181', 'abîmé', { dernier: 15, recents: [15, 30, 45], connu: false }],
  ['', '[0,12.5,30,45,60]', { dernier: 15, recents: [30, 45, 60], connu: false }],
])('the stored goals %j and %j', (dernier, recents, memoire) => {
  expect(objectifsEnregistres({ dernier, recents })).toEqual(memoire);
});

test('a new goal replaces the one chosen longest ago', () => {
  expect(memoriserObjectif([15, 30, 45], 60)).toEqual([30, 45, 60]);
  expect(memoriserObjectif([15, 30, 45], 30)).toEqual([15, 45, 30]);
  expect(memoriserObjectif([15, 30, 45], null)).toEqual([15, 30, 45]);
  expect(objectifsProposes([45, 5, 100])).toEqual([5, 45, 100]);
});

test.each<[number | null, number, number]>([
  [17, 15, 20],
  [20, 15, 25],
  [null, 15, 25],
  [3, 5, 5],
  [178, 175, 180],
  [183, 180, 180],
])('from a goal of %s, less is %s and more is %s', (minutes, moins, plus) => {
  expect([objectifAutreVoisin(minutes, -1), objectifAutreVoisin(minutes, 1)]).toEqual([moins, plus]);
});

test('the buttons stop where the goals do', () => {
  expect([5, 180, 60, null].map(lesBoutonsDuReglage)).toEqual([
    { moins: false, plus: true },
    { moins: true, plus: false },
    { moins: true, plus: true },
    { moins: false, plus: false },
  ]);
});

test('one pill is lit', () => {
  expect([null, 45, 20].map((minutes) => laPastilleChoisie(minutes))).toEqual(['sans', '45', 'autre']);
  expect(laPastilleChoisie(15, true)).toBe('autre');
  expect([null, 25].map(texteObjectif)).toEqual(['Sans objectif', '25 min']);
});
