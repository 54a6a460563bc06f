import { expect, test } from 'vitest';
import { libelleDuBoutonDExport, libelleDuBoutonDeLaBibliotheque, livresDansLOrdreDeLExport } from './export-choices';

test('the button says how much goes', () => {
  expect([0, 1, 2, 1234, -3, null].map(libelleDuBoutonDExport)).toEqual([
    'Exporter 0 trace',
    'Exporter 1 trace',
    'Exporter 2 traces',
    'Exporter 1\u202F234 traces',
    'Exporter 0 trace',
    'Exporter 0 trace',
  ]);
  expect(libelleDuBoutonDeLaBibliotheque(2)).toBe('Exporter 2 livres');
});

test('an author’s books go in the order of their series', () => {
  const cles = ['nuit (port 001', 'port 002', 'aube (port 003'];
  const livres = cles.map((triTitre) => ({ id: triTitre, triTitre, triAuteur: 'sol ana' }));
  expect(livresDansLOrdreDeLExport([...livres].reverse())).toEqual(livres);
});
