import { expect, test } from 'vitest';
import { type EnvieDAvant, trierLesEnviesAMigrer } from './old-wishes';

const LIVRES = [
  { id: 'B1', titre: 'La Mer', auteurs: ['Ana Lune', 'Luc Été'], isbns: ['978-1', null] },
  { id: 'B2', titre: 'la mer', auteurs: ['Zoé Nuit'], isbns: ['978-1', ' 978-2 '] },
];

const ENVIE: EnvieDAvant = { titre: 'Autre', auteur: '', isbn: '', livreId: null };

test.each<[string, Partial<EnvieDAvant>, string | null]>([
  ['linked to a book', { livreId: 'B1', isbn: '978-2' }, 'B1'],
  ['linked to a book that is gone, with a known ISBN', { livreId: 'B9', isbn: '978-2' }, 'B2'],
  ['with an ISBN that two books have', { isbn: '978-1' }, 'B2'],
  ['with the title and an author of a book', { titre: 'LA MER', auteur: 'luc ete' }, 'B1'],
  ['with the title alone', { titre: 'La Mer' }, null],
  ['with the title and another author', { titre: 'La Mer', auteur: 'Max' }, null],
  ['of a book that is not there', { isbn: '978-3' }, null],
])('a former wish %s', (_, champs, livreId) => {
  const envie = { ...ENVIE, ...champs };
  expect(trierLesEnviesAMigrer([envie], LIVRES)).toEqual(
    livreId === null
      ? { aMigrer: [envie], deCote: [] }
      : { aMigrer: [], deCote: [{ envie, livreId, titre: envie.titre }] },
  );
});
