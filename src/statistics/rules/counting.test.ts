import { expect, test } from 'vitest';
import { enOrdre, lesPremieres } from './counting';

const lignes = [
  ['Zola', 1],
  ['Éluard', 2],
  ['Colette', 1],
  ['Sand', 9],
  ['Duras', 2],
  ['Aragon', 1],
  ['Eco', 2],
].map(([nom, total]) => ({ cle: `${nom}`, nom: `${nom}`, total: Number(total), lus: 0 }));

test.each([1, 3, 5, 9])('the %i authors that a page shows are the first of the whole list', (combien) => {
  const tous = ['Sand', 'Duras', 'Eco', 'Éluard', 'Aragon', 'Colette', 'Zola'];
  expect(enOrdre(lignes).map(({ nom }) => nom)).toEqual(tous);
  expect(lesPremieres(lignes, combien).map(({ nom }) => nom)).toEqual(tous.slice(0, combien));
});
