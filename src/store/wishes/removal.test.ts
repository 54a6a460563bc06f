import { beforeEach, expect, test } from 'vitest';
import { tablesQuiPartentAvec, viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import { rendreLesEnvies, supprimerEnvies } from './removal';
import { ajouterEnvie, chargerEnvies } from './wishes';

beforeEach(viderLaBibliotheque);

test('a wish whose book was added meanwhile does not come back with the others', () => {
  for (const titre of ['La Mer', 'Le Phare']) ajouterEnvie({ titre, auteur: 'Ana Sol et Bo Lin' });
  const retrait = supprimerEnvies(chargerEnvies().map(({ id }) => id));
  if (!retrait.ok) throw new Error(retrait.raison);
  unLivre({ titre: 'La Mer', auteur: 'Bo Lin et Ana Sol' });
  expect(rendreLesEnvies(retrait.retour.slice(0, 1)).ok).toBe(false);
  expect(rendreLesEnvies(retrait.retour).ok).toBe(true);
  expect(chargerEnvies()).toMatchObject([{ titre: 'Le Phare', rang: 1 }]);
});

test('a removed wish comes back with its rows of every table', () => {
  ajouterEnvie({ titre: 'La Mer', auteur: 'Ana Sol' });
  const retrait = supprimerEnvies(chargerEnvies().map(({ id }) => id));
  if (!retrait.ok) throw new Error(retrait.raison);
  const gardees = Object.keys(retrait.retour[0]!.lignes);
  expect(tablesQuiPartentAvec('livres').filter((table) => !gardees.includes(table))).toEqual([]);
});
