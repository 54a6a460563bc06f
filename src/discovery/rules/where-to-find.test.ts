import { expect, test } from 'vitest';
import { lienLesLibraires, lienPlaceDesLibraires } from './where-to-find';

test('a bookshop is asked for a book by its thirteen digits', () => {
  expect(lienPlaceDesLibraires('978-2-07-036002-4')).toMatch(/^https:.*\/livre\/9782070360024$/);
  expect(lienLesLibraires('979 10 90724 57 0')).toMatch(/^https:.*\/article\/9791090724570$/);
  for (const isbn of ['2070360024', '1234567890123', '978207036002?x', null]) expect(lienLesLibraires(isbn)).toBeNull();
});
