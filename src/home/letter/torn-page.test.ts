import { expect, test } from 'vitest';
import { cheminDeLaPageArrachee, dechirureDeLaTrace } from './torn-page';

test('a trace is always torn the same way, and no two alike', () => {
  const { haut, bas } = dechirureDeLaTrace('C-1');
  expect([haut.length, bas.length]).toEqual([41, 41]);
  expect([...haut.slice(0, 3), bas[0]]).toEqual([3.1, 6.0, 6.7, 6.3]);
  expect(dechirureDeLaTrace('C-2').haut).not.toEqual(haut);
});

test('the outline runs along the top and back along the bottom, once the sheet has a size', () => {
  const dechirure = { haut: [1, 2.5, 7], bas: [3, 4] };
  expect(cheminDeLaPageArrachee(dechirure, 25, 100)).toBe('M0 1 L12.5 2.5 L25 7 L25 97 L0 96 Z');
  expect(cheminDeLaPageArrachee(dechirure, 0, 100)).toBe('');
});
