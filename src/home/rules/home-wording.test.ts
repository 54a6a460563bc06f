import { expect, test } from 'vitest';
import { dateEnFrancais, titreDeLAccueil } from './home-wording';

test.each([
  ['samedi 1 mars', new Date(2025, 2, 1, 23, 59)],
  ['dimanche 2 mars', new Date(2025, 2, 2)],
  ['', new Date('un jour')],
])('"%s"', (phrase, date) => {
  expect(dateEnFrancais(date)).toBe(phrase);
});

test.each([
  ['Léa', 5, 'Bonjour Léa'],
  ['Léa', 4, 'Bonsoir Léa'],
  [' Anne-Lise  Marie ', 18, 'Bonsoir Anne\u2060-\u2060Lise\u00A0Marie'],
  [' ', 17, 'Pagelin'],
])('"%s" is greeted at %i', (prenom, heure, titre) => {
  expect(titreDeLAccueil(prenom, new Date(2026, 2, 10, heure, 59))).toBe(titre);
});
