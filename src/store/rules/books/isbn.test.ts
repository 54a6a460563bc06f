import { expect, test } from 'vitest';
import { isbn10Vers13, isbnTape, isbnValide } from './isbn';

test.each<[string, string, string]>([
  ['thirteen digits with hyphens', '978-2-07-036822-8', '9782070368228'],
  ['ten characters', '2-07-036822-X', '9782070368228'],
  ['ten characters in lower case', '207036822x', '9782070368228'],
  ['a wrong key', '9782070368227', ''],
  ['ten characters with a wrong key', '2070368221', ''],
  ['the code of something else', '4006381333931', ''],
  ['a title', 'La Mer', ''],
])('%s', (_, texte, isbn) => {
  expect(isbnTape(texte)).toBe(isbn);
});

test('the code of something else is a valid number all the same', () => {
  expect(isbnValide('4006381333931')).toBe(true);
  expect(isbn10Vers13('2070368221')).toBe('9782070368228');
});
