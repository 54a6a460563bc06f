import { expect, test } from 'vitest';
import { couperLeTexte } from './text-cut';

test.each<[string, string, string]>([
  ['a text that fits', ' Une mer calme, enfin. ', 'Une mer calme, enfin.'],
  ['at the last word', 'Une mer calme, enfin tranquille', 'Une mer calme, enfin…'],
  ['in the middle of a long word', 'Une anticonstitutionnellement mer', 'Une anticonstitutionnell…'],
  ['before an emoji that has no room', `${'a'.repeat(23)}🌙bc`, `${'a'.repeat(23)}…`],
  ['without the comma that is left', 'Une mer vraiment calme, enfin', 'Une mer vraiment calme…'],
])('%s', (_, texte, coupe) => {
  expect(couperLeTexte(texte, 25)).toBe(coupe);
});
