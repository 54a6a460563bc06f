import { expect, test } from 'vitest';
import { lienLesLibraires, lienPlaceDesLibraires, lignesDOuLeTrouver } from './where-to-find';

test('a bookshop is asked for a book by its thirteen digits', () => {
  expect(lienPlaceDesLibraires('978-2-07-036002-4')).toMatch(/^https:.*\/livre\/9782070360024$/);
  expect(lienLesLibraires('979 10 90724 57 0')).toMatch(/^https:.*\/article\/9791090724570$/);
  for (const isbn of ['2070360024', '1234567890123', '978207036002?x', null]) expect(lienLesLibraires(isbn)).toBeNull();
});

test('the reader’s places come first, each once, and the bookshops’ sites need an ISBN of thirteen digits', () => {
  const lieux = ['L’Étoile', 'l’etoile', ''].map((nom) => JSON.stringify({ type: 'libre', nom }));
  const titres = (isbn: string) => lignesDOuLeTrouver({ lieux, isbn }).map(({ titre }) => titre);
  expect(titres('2070360024')).toEqual(['L’Étoile', 'Les librairies près de toi', 'L’emprunter']);
  expect(titres('978-2-07-036002-4').slice(2, 4)).toEqual([
    'Chez un libraire près de toi',
    'Le commander chez un libraire',
  ]);
});
