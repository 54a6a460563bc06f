import { expect, test } from 'vitest';
import { rangementsConnus } from './copy-places';
import { ecrireLivre } from './writing';

test('a place at home is offered once, as it was first written', () => {
  for (const emplacement of ['Salon ', 'SALON', 'Bureau', ' ']) {
    ecrireLivre({ titre: 'T', auteur: 'A', statut: 'Lu', format: 'Papier', emplacement }, '2024-01-01');
  }
  expect(rangementsConnus()).toEqual(['Bureau', 'Salon']);
});
