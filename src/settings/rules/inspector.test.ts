import { expect, test } from 'vitest';
import { bilanDesCouleurs, colonnesDeLaGrille, partDuTas, reponseDuReseau } from './inspector';
import { clarteDe, grisDe } from './lightness';

test.each<[string, number | null, string]>([
  ['#FFFFFF', 100, '#ffffff'],
  ['#000000', 0, '#000000'],
  ['#808080', 50, '#7f7f7f'],
  ['#B04A2E', 40, '#666666'],
  ['rgba(0, 0, 0, 0.55)', null, 'rgba(0, 0, 0, 0.55)'],
])('the lightness and the grey of %s', (couleur, clarte, gris) => {
  expect([clarteDe(couleur), grisDe(couleur)]).toEqual([clarte, gris]);
});

test('the grid shows the columns that tell a row, or else the first four', () => {
  expect(colonnesDeLaGrille('livres', ['id', 'note', 'titre'])).toEqual(['id', 'titre']);
  expect(colonnesDeLaGrille('seances', ['a', 'b', 'c', 'd', 'e'])).toEqual(['a', 'b', 'c', 'd']);
});

test('one book among hundreds still has a bar', () => {
  expect([partDuTas(1, 300), partDuTas(150, 300)]).toEqual([4, 50]);
});

test('the mean time is that of the covers that were read', () => {
  expect(bilanDesCouleurs([100, 140], 3)).toBe(
    '3. 2 sur 3 lues · 120 ms en moyenne\n   pour 300 couvertures : ≈ 36 s, une seule fois',
  );
});

test('what the phone didn’t say of its network is told apart from a null', () => {
  expect(reponseDuReseau({ type: 'wifi', isConnected: null }, 4).split('\n   ').slice(1)).toEqual([
    'type : "wifi"',
    'isConnected : null',
    'isInternetReachable : absent',
  ]);
});
