/*
 * Lays out one small page with `composerLaPage`, then hands the places it returns to `motA`, so a
 * change to the measures also moves the words that the tap cases aim at.
 */
import { expect, test } from 'vitest';
import { composerLaPage, motA } from './page-layout';
import type { LigneDePageLue } from './page-text';

function ligne(texte: string, details: Partial<LigneDePageLue> = {}): LigneDePageLue {
  return { texte, mots: texte.split(' '), page: 0, numero: false, retrait: false, fin: 1, enHaut: false, ...details };
}

const page = composerLaPage(
  [ligne('a b c', { retrait: true }), ligne('12', { numero: true }), ligne('d', { page: 1 })],
  {
    largeurs: [40, 40, 50, 30],
    espace: 5,
    largeur: 160,
    rangee: 26,
    rembourrage: 20,
    retrait: 18,
    retraitDeLaSuite: 36,
  },
);

test('what a line has too much goes on against the right edge; numbers and breaks take a row', () => {
  // Between the paddings 120 are left, and 102 after the indent: 40 + 5 + 40 fits, 50 more does
  // not. That word ends at the right edge instead, so it starts at 20 + 120 - 50 = 90.
  expect(page.places.map(({ x, y }) => `${x},${y}`)).toEqual(['38,20', '83,20', '90,46', '20,124']);
  expect(page.reperes).toEqual([
    { y: 72, numero: '12' },
    { y: 98, numero: null },
  ]);
  expect(page.hauteur).toBe(170);
});

test.each<[string, number, number, boolean, number | null]>([
  ['a tap on a word', 90, 30, true, 1],
  ['a tap in the margin', 5, 30, true, null],
  ['a finger beside a row takes its word, however near one of the row above', 38, 50, false, 2],
  ['a finger below the page', 150, 400, false, 3],
])('%s', (_, x, y, strict, mot) => {
  // At 38,50 word 2 is 52 away sideways, while word 0 is 4 away in height, which weighs 4000.
  expect(motA(page.places, x, y, strict)).toBe(mot);
});
