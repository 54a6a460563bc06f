import { expect, test } from 'vitest';
import {
  enTeteResserre,
  libelleDeLaFicheDuLivre,
  nomDeLaPageDOrigine,
  parleDeLEnTeteEnDeuxLignes,
  parleDuRetour,
} from './page-labels';

test('a header shrinks late, opens again at the top, and stays as it is in between', () => {
  const suite: unknown[] = [10, 24, 30, 10, 4, 3, 30, undefined, 30, '30'];
  let resserre = false;
  const etats = suite.map((decalage) => {
    resserre = enTeteResserre(resserre, decalage);
    return resserre;
  });
  expect(etats).toEqual([false, false, true, true, true, false, true, false, true, false]);
});

test.each([
  [' Carnet ', 'Mon carnet', 'Retour à Carnet'],
  ['Étagère', 'Étagère', 'Retour à Étagère'],
  ['constructor', 'constructor', 'Retour à constructor'],
  ['  ', '', 'Retour'],
])('the way back to %j', (provenance, page, parle) => {
  expect(nomDeLaPageDOrigine(provenance)).toBe(page);
  expect(parleDuRetour(provenance)).toBe(parle);
});

test.each([
  ['Fiche livre', 'Livres', 'Dune', 'Fiche livre, Dune, retour à Mes livres'],
  ['Fiche livre', '', '', 'Fiche livre, retour'],
  ['', 'Envies', undefined, 'Retour à Mes envies'],
])('a header in two lines: %s from %j', (libelle, provenance, nom, parle) => {
  expect(parleDeLEnTeteEnDeuxLignes(libelle, provenance, nom)).toBe(parle);
});

test('a wish has a page of its own name', () => {
  expect(libelleDeLaFicheDuLivre({ etatLecture: 'envie' })).toBe('Fiche envie');
  expect(libelleDeLaFicheDuLivre({ etatLecture: 'Lu' })).toBe('Fiche livre');
});
