import { expect, test } from 'vitest';
import {
  basculerUnGout,
  leProfilDeLectureEstVide,
  profilDeLecturePropre,
  rienDansLeProfilDeLecture,
  tonUniversRelu,
} from './reading-profile';

test.each<[string, unknown, object]>([
  ['no JSON', 'polars', { gouts: [], livre: '' }],
  ['a list', '[1]', { gouts: [], livre: '' }],
  [
    'tastes twice, or of no list',
    { gouts: ['Manga', 'Polars', 'Romans', 'Polars'] },
    { gouts: ['Romans', 'Polars'], livre: '' },
  ],
  ['a book on two lines', '{"livre":" La \\n Mer "}', { gouts: [], livre: 'La Mer' }],
  ['a long book that ends on an emoji', { livre: `${'a'.repeat(79)}🌙` }, { gouts: [], livre: 'a'.repeat(79) }],
  ['sentences of spaces', { deuxPhrases: ' \n \n' }, { gouts: [], livre: '' }],
  ['sentences far apart', { deuxPhrases: 'a  \n\n\n\n  b' }, { gouts: [], livre: '', deuxPhrases: 'a\n\nb' }],
])('a profile read back: %s', (_, valeur, profil) => {
  expect(profilDeLecturePropre(valeur)).toEqual(profil);
});

test('a taste comes and goes in its own place', () => {
  expect(basculerUnGout(['Jeunesse'], 'Romans')).toEqual(['Romans', 'Jeunesse']);
  expect(basculerUnGout(['Romans', 'Jeunesse'], 'Romans')).toEqual(['Jeunesse']);
});

test('two sentences say something, but name no book', () => {
  const profil = { deuxPhrases: 'Le soir.' };
  expect(leProfilDeLectureEstVide(profil)).toBe(true);
  expect(rienDansLeProfilDeLecture(profil)).toBe(false);
});

test('the traits of a universe are few, short and all different', () => {
  expect(tonUniversRelu(['Mer', 'mer ', 12, '  Hautes   montagnes ', '', 'a', 'b', 'c', 'd'])).toEqual([
    'Mer',
    'Hautes montagnes',
    'a',
    'b',
    'c',
  ]);
  expect(tonUniversRelu('Mer')).toEqual([]);
});
