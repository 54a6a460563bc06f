import { expect, test } from 'vitest';
import { couperLeTexte, laCitationCoupee } from './text-cut';

test.each<[string, string, string]>([
  ['a text that fits', ' Une mer calme, enfin. ', 'Une mer calme, enfin.'],
  ['at the last word', 'Une mer calme, enfin tranquille', 'Une mer calme, enfin…'],
  ['in the middle of a long word', 'Une anticonstitutionnellement mer', 'Une anticonstitutionnell…'],
  ['before an emoji that has no room', `${'a'.repeat(23)}🌙bc`, `${'a'.repeat(23)}…`],
  ['without the comma that is left', 'Une mer vraiment calme, enfin', 'Une mer vraiment calme…'],
])('%s', (_, texte, coupe) => {
  expect(couperLeTexte(texte, 25)).toBe(coupe);
});

test.each<[string, string[], string]>([
  ['that fits is whole', ['« Il pleut. La mer ', 'monte. »'], 'Il pleut. La mer monte.'],
  [
    'ends with its last whole sentence',
    ['« Il pleut. Oui ! La ', 'mer monte sur la ', 'grève. »'],
    'Il pleut. Oui ! […]',
  ],
  ['keeps the mark that closes it', ['« Il dit “Viens.” La ', 'mer monte sur la ', 'grève. »'], 'Il dit “Viens.” […]'],
  [
    'without a sentence ends with a word',
    ['« La mer de 1.5 m ', 'monte sur la grève ', 'grise. »'],
    'La mer de 1.5 m monte sur la […]',
  ],
  ['without a word is cut short of an emoji', ['« aaaa', '🌙🌙🌙🌙b', 'bbb »'], 'aaaa🌙 […]'],
])('on two lines, a quotation %s', (_, lignes, coupee) => {
  expect(laCitationCoupee({ texte: lignes.join('').slice(2, -2), lignes, max: 2 })).toBe(coupee);
});
