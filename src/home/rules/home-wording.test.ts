import { expect, test } from 'vitest';
import { titreDeLAccueil } from './home-wording';

test.each([
  ['Léa', 5, 'Bonjour Léa'],
  ['Léa', 4, 'Bonsoir Léa'],
  [' Anne-Lise  Marie ', 18, 'Bonsoir Anne\u2060-\u2060Lise\u00A0Marie'],
  [' ', 17, 'Pagelin'],
])('"%s" is greeted at %i', (prenom, heure, titre) => {
  expect(titreDeLAccueil(prenom, new Date(2026, 2, 10, heure, 59))).toBe(titre);
});
