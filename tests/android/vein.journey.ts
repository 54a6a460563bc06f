import { expect, test } from 'vitest';
import { unRelais } from '../../relay/tests/phone';
import { demandes, ENTREE, SIX_LIVRES } from '../asking-for-books';
import { lancerAvecUnCompte } from './signed-in';

test('a reader finds a reading by the questions, then pins the vein of a book', async () => {
  const relais = unRelais();
  const tel = await lancerAvecUnCompte({}, relais);

  relais.ia.decouvrir = { decouvertes: SIX_LIVRES.slice(3) };
  await tel.toucher(ENTREE);
  await tel.toucher('Dense');
  await tel.toucherDeuxFois('Suivant');
  await tel.retour();
  await tel.voit('Ce soir, tu as envie de…');
  for (let carte = 1; carte < 6; carte += 1) await tel.toucher('Passer');
  await tel.taper('Dis-le avec tes mots', 'la mer');
  await tel.toucher('Proposer trois livres');
  await tel.toucher('Oui');
  await tel.toucher('Dans mes envies');
  await tel.voit('Dans tes envies');
  await tel.toucher('Modifier ma recherche');
  await tel.retour();

  relais.ia.decouvrir = { decouvertes: SIX_LIVRES.slice(0, 3) };
  await tel.ouvrirLeLivre('Madame Bovary');
  await tel.toucher(/^Dans la même veine, avec l’IA/);
  expect(tel.entendus()).toContain('Dans la veine de « Madame Bovary »');
  await tel.toucher(/^La Mer, Ana Sol/);
  await tel.voit('Pas pour moi');
  await tel.retour();
  await tel.toucher('Épingler ces trois lectures');
  await tel.retour();
  await tel.voit('Ta veine épinglée');
  expect(demandes(relais).map(({ envie }) => envie)).toEqual([
    'Ce soir, envie de : dense. Avec mes mots : la mer',
    'Dans la même veine que « Madame Bovary », de Gustave Flaubert.',
  ]);
});
