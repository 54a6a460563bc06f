import { expect, test } from 'vitest';
import { jsonDuLot } from '../src/batch-json';
import { uneLigne } from './phone';

const lignes = (titre: string) => Array.from({ length: 200 }, (_, rang) => uneLigne(`B-${rang}`, titre.repeat(100)));

test.each<[string, string]>([
  ['rows of accents and emojis', JSON.stringify({ lignes: lignes('é📚') })],
  ['rows that quote what parts two rows', JSON.stringify({ lignes: lignes('},{"t":"') })],
  ['rows inside a row', JSON.stringify({ lignes: [{ t: 'a', contenu: { dedans: lignes('é') } }, ...lignes('a')] })],
  ['another list after the rows', JSON.stringify({ lignes: lignes('a'), autres: lignes('b') })],
  ['a batch written with spaces', JSON.stringify({ lignes: lignes('é') }, null, 1)],
  ['no row', '{"lignes":[]}'],
  ['no batch', 'null'],
])('%s: read as JSON.parse reads it', (_, texte) => {
  expect(jsonDuLot(Buffer.from(texte))).toEqual(JSON.parse(texte));
});

test('a batch that lacks its end is not taken for a shorter one', () => {
  expect(() => jsonDuLot(Buffer.from(JSON.stringify({ lignes: lignes('a') }).slice(0, -2)))).toThrow(SyntaxError);
});
