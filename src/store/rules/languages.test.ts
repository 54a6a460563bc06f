import { expect, test } from 'vitest';
import { nomDansSaLangue, normaliserLangue } from './languages';

test.each<[unknown, string]>([
  [' FR ', 'Français'],
  ['francais', 'Français'],
  ['GRC', 'Grec ancien'],
  ['thai', 'Thaï'],
  ['grec  ancien', 'grec  ancien'],
  ['Wallon ', 'Wallon'],
  [null, ''],
])('%j is kept as %j', (langue, libelle) => {
  expect(normaliserLangue(langue)).toBe(libelle);
});

test.each<[string, string, string]>([
  ['Anglais', 'English', 'Anglais'],
  ['français', 'Français', ''],
  ['galicien', 'Galicien', ''],
  ['tamoul', 'தமிழ்', 'Tamoul'],
])('%s is shown as %s', (langue, nom, francais) => {
  expect(nomDansSaLangue(langue)).toEqual({ nom, francais });
});
