import { expect, test } from 'vitest';
import { type CataloguesDuBanc, lesCatalogues } from '../../../tests/catalogues';
import { verifierLesDecouvertes } from './verification';

interface Nomme {
  titre: string;
  auteur: string;
  titreOriginal?: string;
}

function verifierLes(catalogues: CataloguesDuBanc, ...livres: Nomme[]) {
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = { reponses: { http: catalogues.http } };
  const sansRaison = { titreOriginal: '', livreId: null, lien: null, court: null };
  return verifierLesDecouvertes(livres.map((livre) => ({ ...sansRaison, ...livre })));
}

function verifier(catalogues: CataloguesDuBanc, ...titres: string[]) {
  return verifierLes(catalogues, ...titres.map((titre) => ({ titre, auteur: 'J. Dupont' })));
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

test.each<[string, Parameters<typeof lesCatalogues>[0], Nomme]>([
  ['finds nothing', { bnf: { panne: 'erreur' } }, { titre: 'Un livre inventé', auteur: 'J. Dupont' }],
  ['finds another book of that name', { bnf: { panne: 'erreur' } }, { titre: 'Neige', auteur: 'Maxence Fermine' }],
  ['knows it by another author', { openLibrary: { panne: 'erreur' } }, { titre: 'Germinal', auteur: 'Un Autre' }],
])('a silent catalogue doesn’t make a book unfindable when the other %s', async (_, humeurs, livre) => {
  expect(await verifierLes(lesCatalogues(humeurs), livre)).toMatchObject({
    livres: [],
    introuvables: 0,
    sansReponse: 1,
    nomsIntrouvables: [],
  });
});
