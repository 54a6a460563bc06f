import { expect, test } from 'vitest';
import { valeurDeLApparence } from './appearance';

test.each([
  ['sombre', 'Nuit'],
  ['telephone', 'Comme le téléphone'],
  ['', 'Papier'],
  ['toString', 'Papier'],
])('the mode "%s" is called %s', (valeur, nom) => {
  expect(valeurDeLApparence(valeur)).toBe(nom);
});
