import { expect, test } from 'vitest';
import {
  apercuDuGlissement,
  decalageDeLaVoisine,
  deplacerDansLaListe,
  hautDeLaPlace,
  type Mesures,
  placeDeLAction,
  placeDuGlisser,
} from './reordering';

/** Tops 0, 40, 100 and 140; middles 20, 70, 120 and 160. */
const LIGNES: Mesures = [
  { y: 0, h: 40 },
  { y: 40, h: 60 },
  { y: 100, h: 40 },
  { y: 140, h: 40 },
];

test.each<[string, Mesures, number, number, number]>([
  ['a row exactly on its neighbour does not pass it', LIGNES, 0, 50, 0],
  ['one point further it does', LIGNES, 0, 51, 1],
  ['a long way down passes them all', LIGNES, 0, 900, 3],
  ['upwards too', LIGNES, 3, -41, 2],
  ['a long way up passes them all', LIGNES, 3, -900, 0],
  ['a row never drawn stops it', [LIGNES[0], undefined, LIGNES[2]], 0, 900, 0],
  ['a lifted row never drawn stays', [undefined, LIGNES[1]], 0, 900, 0],
])('%s', (_, mesures, depuis, decalage, vers) => {
  expect(placeDuGlisser(mesures, depuis, decalage)).toBe(vers);
});

test('the neighbours make room, and the row settles into it', () => {
  expect([0, 1, 2, 3].map((i) => decalageDeLaVoisine(i, 0, 2, 40))).toEqual([0, -40, -40, 0]);
  expect([0, 1, 2, 3].map((i) => decalageDeLaVoisine(i, 3, 1, 40))).toEqual([0, 40, 40, 0]);
  expect([hautDeLaPlace(LIGNES, 1, 2), hautDeLaPlace(LIGNES, 2, 1), hautDeLaPlace(LIGNES, 2, 2)]).toEqual([
    80, 40, 100,
  ]);
  expect(hautDeLaPlace([], 0, 1)).toBe(0);
});

test.each<[string, number, number, number | null]>([
  ['monter', 2, 4, 1],
  ['monter', 0, 4, null],
  ['descendre', 2, 4, 3],
  ['enTete', 2, 4, 0],
  ['enBas', 3, 4, null],
  ['enBas', 0, 1, null],
  ['retirer', 2, 4, null],
  ['enTete', -1, 4, null],
])('%s from place %i of %i', (action, position, n, vers) => {
  expect(placeDeLAction(action, position, n)).toBe(vers);
});

test('a moved element lands within the list, and the list given stays as it was', () => {
  const liste = ['a', 'b', 'c'];
  expect(deplacerDansLaListe(liste, 0, 10)).toEqual(['b', 'c', 'a']);
  expect(deplacerDansLaListe(liste, 2, 0)).toEqual(['c', 'a', 'b']);
  expect(deplacerDansLaListe(liste, 3, 0)).toEqual(liste);
  expect(liste).toEqual(['a', 'b', 'c']);
});

test('a dragged row shows the order that it would leave', () => {
  const lignes = [0, 40, 80].map((y) => ({ y, hauteur: 40 }));
  expect(apercuDuGlissement(['a', 'b', 'c'], 0, lignes, 45)).toEqual({ vers: 1, ordre: ['b', 'a', 'c'] });
  expect(apercuDuGlissement(['a', 'b', 'c'], 0, lignes, 900)).toEqual({ vers: 2, ordre: ['b', 'c', 'a'] });
  expect(apercuDuGlissement(['a', 'b'], 0, [{ y: 0, hauteur: 0 }], 45)).toEqual({ vers: 0, ordre: ['a', 'b'] });
});
