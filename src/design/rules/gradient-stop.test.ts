import { expect, test } from 'vitest';
import { arret } from './gradient-stop';

test.each<[string, string, number]>([
  ['#8C7340', '#8C7340', 1],
  ['rgba(0, 0, 0, 0)', 'rgb(0, 0, 0)', 0],
  ['rgba(255,220 , 170,0.35)', 'rgb(255, 220, 170)', 0.35],
])('a stop of %s', (couleur, stopColor, stopOpacity) => {
  expect(arret(couleur)).toEqual({ stopColor, stopOpacity });
});
