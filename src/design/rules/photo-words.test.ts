import { expect, test } from 'vitest';
import { adresseEnGrand, sourceDeLaPhoto } from './photo-words';

test.each([
  ['https://covers.openlibrary.org/b/id/1-M.jpg', 'Couverture : Open Library'],
  [' HTTPS://catalogue.bnf.fr/couverture?a=1', 'Couverture : BnF'],
  ['https://upload.wikimedia.org/a.jpg', 'Couverture : Wikimedia Commons'],
  ['http://www.maison.example:8080/a.jpg', 'Couverture : maison.example'],
  ['https://notopenlibrary.org/a.jpg', 'Couverture : notopenlibrary.org'],
  ['file:///documents/a.jpg', ''],
  ['', ''],
])('%j is credited to its source', (adresse, ligne) => {
  expect(sourceDeLaPhoto(adresse)).toBe(ligne);
});

test.each([
  ['https://covers.openlibrary.org/b/id/1-M.jpg', 'https://covers.openlibrary.org/b/id/1-L.jpg'],
  [
    'https://covers.openlibrary.org/b/id/1-L.jpg?default=false',
    'https://covers.openlibrary.org/b/id/1-L.jpg?default=false',
  ],
  [' https://ailleurs.example/1-M.jpg ', 'https://ailleurs.example/1-M.jpg'],
])('%s in full screen', (petite, grande) => {
  expect(adresseEnGrand(petite)).toBe(grande);
});
