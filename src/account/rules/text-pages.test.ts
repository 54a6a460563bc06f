import { expect, test } from 'vitest';
import { adressePourNousEcrire } from './text-pages';

test.each([
  ['a mail address is given to readers', ' bonjour@lune.fr ', 'bonjour@lune.fr'],
  ['a page is no address to write to', 'https://lune.fr/@contact', 'bonjour@pagelin.example'],
  ['a build that names nobody', undefined, 'bonjour@pagelin.example'],
])('%s', (_, ouEcrire, adresse) => {
  expect(adressePourNousEcrire(ouEcrire)).toBe(adresse);
});
