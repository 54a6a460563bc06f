import { expect, test } from 'vitest';
import { GRANDS_PRIX } from './renown';

test.each([
  ['prix Nobel de littérature', 'Prix Nobel de littérature'],
  ['Nobel Prize in Literature', 'Prix Nobel de littérature'],
  ['prix Nobel de la paix', undefined],
  ['Prix Goncourt', 'Prix Goncourt'],
  ['prix Goncourt des lycéens', undefined],
  ['Man Booker Prize', 'Prix Booker'],
  ['prix Pulitzer de la fiction', 'Prix Pulitzer'],
  ['prix Pulitzer du journalisme', undefined],
  ['grand prix du roman de l’Académie française', 'Grand prix du roman de l’Académie française'],
  ['prix Princesse des Asturies de littérature', 'Prix Princesse des Asturies de littérature'],
  ['prix Princesse des Asturies des sports', undefined],
  ['prix Camoes', 'Prix Camões'],
])('"%s" is %s', (libelle, nom) => {
  expect(GRANDS_PRIX.find(({ motif }) => motif.test(libelle))?.nom).toBe(nom);
});
