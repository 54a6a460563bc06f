import { expect, test } from 'vitest';
import { lignesCoupees, longueurDuTexte } from './lettering';

const LETTRES = { corps: 10 };

test.each<[string, string, string, string[]]>([
  ['breaks between words', 'Le Rouge et le Noir', 'Le Rouge e', ['Le Rouge', 'et le Noir']],
  ['breaks after a hyphen', 'Monte-Cristo', 'Monte-Cri', ['Monte-', 'Cristo']],
  ['keeps a short compound whole', 'Le Bel-Ami', 'Le Bel-A', ['Le', 'Bel-Ami']],
  [
    'keeps a compound whole where it was told to',
    'Le Monte-\u2060Cristo',
    'Le Monte-Cris',
    ['Le', 'Monte-\u2060Cristo'],
  ],
  ['gives a word too long its own lines', 'a mmmmm', 'mmm ', ['a', 'mmm', 'mm']],
  ['says that there was more', 'nu nu nu nu nu nu nu nu nu nu', 'nu nu nu', ['nu nu nu', 'nu nu nu', 'nu nu…']],
  ['never halves an emoji', '🌊🌊🌊🌊🌊🌊🌊', '🌊🌊 ', ['🌊🌊', '🌊🌊', '🌊…']],
])('a title %s', (_, titre, longueDeLaLigne, lignes) => {
  expect(lignesCoupees(titre, LETTRES, longueurDuTexte(longueDeLaLigne, LETTRES) + 0.01, 3)).toEqual(lignes);
});
