import { expect, test } from 'vitest';
import { dateEnFrancais } from './home-wording';

test.each([
  ['samedi 1 mars', new Date(2025, 2, 1, 23, 59)],
  ['dimanche 2 mars', new Date(2025, 2, 2)],
  ['', new Date('un jour')],
])('"%s"', (phrase, date) => {
  expect(dateEnFrancais(date)).toBe(phrase);
});
