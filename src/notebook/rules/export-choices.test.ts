import { expect, test } from 'vitest';
import { libelleDuBoutonDExport, libelleDuBoutonDeLaBibliotheque } from './export-choices';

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
