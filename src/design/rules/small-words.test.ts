import { expect, test } from 'vitest';
import { morceauxDesOrdinaux } from './small-words';

/** The ordinal endings between brackets. */
function souligner(texte: string): string {
  return morceauxDesOrdinaux(texte)
    .map((morceau) => (morceau.ordinal ? `[${morceau.texte}]` : morceau.texte))
    .join('');
}

test.each([
  ['1er mai', '1[er] mai'],
  ['du XIXe au XXIe siècle', 'du XIX[e] au XXI[e] siècle'],
  ['2nde édition, 3ème tirage', '2[nde] édition, 3[ème] tirage'],
  ['les 1ères', 'les 1[ères]'],
  ['Ve', 'V[e]'],
  ['1ermite, A1er', '1ermite, A1er'],
  ['Vers l’Inde', 'Vers l’Inde'],
  ['', ''],
])('%j', (texte, souligne) => {
  expect(souligner(texte)).toBe(souligne);
});

test('an empty text is one empty piece', () => {
  expect(morceauxDesOrdinaux('')).toEqual([{ texte: '', ordinal: false }]);
});
