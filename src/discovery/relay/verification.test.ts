import { expect, test } from 'vitest';
import { type CataloguesDuBanc, lesCatalogues } from '../../../tests/catalogues';
import { verifierLesDecouvertes } from './verification';

function verifier(catalogues: CataloguesDuBanc, ...titres: string[]) {
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = { reponses: { http: catalogues.http } };
  const sansRaison = { titreOriginal: '', livreId: null, lien: null, court: null };
  return verifierLesDecouvertes(titres.map((titre) => ({ ...sansRaison, titre, auteur: 'J. Dupont' })));
}

test('confirmed books come in the AI’s order, each once, with an edition; the others are named', async () => {
  const titres = ['Les Marées du nord', 'Un livre inventé', 'Le Phare de Brumeval', 'Phare de Brumeval', 'Brumeval'];
  const { livres, ...reste } = await verifier(lesCatalogues(), ...titres);
  expect(livres.map(({ titre, auteur, isbn }) => [titre, auteur, isbn.length])).toEqual([
    ['Les Marées du nord', 'Jeanne Dupont', 13],
    ['Le Phare de Brumeval', 'Jeanne Dupont', 13],
  ]);
  expect(reste).toMatchObject({ introuvables: 1, sansReponse: 0, nomsIntrouvables: [{ titre: 'Un livre inventé' }] });
});

test('a silent catalogue doesn’t make a book unfindable', async () => {
  expect(await verifier(lesCatalogues({ bnf: { panne: 'erreur' } }), 'Un livre inventé')).toMatchObject({
    introuvables: 0,
    sansReponse: 1,
    nomsIntrouvables: [],
  });
});
