import { expect, test } from 'vitest';
import { lancer } from './launch';
import { CACHE } from './phone/files';

test('a reader turns the pages, finds the same one after another has come, and shares it', async () => {
  const tel = await lancer({ bibliotheque: 'quelques-livres' });
  await tel.toucher('Cartographie');
  await tel.voit('Ce que ta bibliothèque rassemble');
  await tel.toucher(/^Page \d sur 8, Les auteurs/);
  await tel.toucher('Madame Bovary de Gustave Flaubert, lu, ouvrir sa fiche');
  await tel.voit('Plus d’actions');
  tel.sql(`UPDATE auteurs SET pays = '["République démocratique du Congo"]' WHERE nomAffichage = 'Gustave Flaubert'`);
  await tel.retour();
  await tel.voit('Page 2 sur 9, D’où viennent les voix');

  // Closed before its picture is ready, the sheet shares nothing, even if it is open again.
  await tel.toucher('Partager cette page');
  await tel.toucher('Partager');
  await tel.toucher('Fermer');
  await tel.toucher('Partager cette page');
  await tel.attendre(5000);
  expect(tel.captures).toEqual([expect.stringContaining('Les voix que je lis le plus')]);
  expect([tel.partages, tel.disque.lister(CACHE).filter((une) => une.endsWith('.png'))]).toEqual([[], []]);
  await tel.toucher('Partager');
  await tel.jusquA(() => tel.partages.length === 1);

  await tel.toucher('Page 2 sur 9, D’où viennent les voix');
  await tel.voit('Carte du monde, un disque par pays : République démocratique du Congo 2 livres dont 2 lus');
  await tel.toucher('Voir le détail');
  await tel.toucher('République démocratique du Congo, 2 livres dont 2 lus, voir ces livres');
  await tel.voit('Retirer le filtre République démocratique du Congo · Toute ma bibliothèque');
  await tel.toucher('Cartographie');
  await tel.voit('Les pays');
  await tel.retour();

  await tel.toucher('Période : choisir une période');
  await tel.toucher('2026');
  await tel.toucher('Voir');
  await tel.voit('Bel-Ami, ouvrir la fiche');
  await tel.toucher(/Ce que ton année raconte/);
  await tel.voit(/cartes à partager · 2026/);

  // The only reading of a year is taken back while its book is open.
  await tel.toucher('Période : choisir une période');
  await tel.toucher('2019');
  await tel.toucher('Voir');
  await tel.toucher(/Ce que l’année a laissé/);
  await tel.toucher('La Princesse de Clèves, ouvrir la fiche');
  tel.sql(`DELETE FROM lectures WHERE fin LIKE '2019%'`);
  await tel.retour();
  await tel.voit('Aucune lecture enregistrée en 2019.');
  await tel.toucher('Voir toute ma bibliothèque');
  await tel.voit('Lus, 7 livres, voir ces livres');
  await tel.retour();
  await tel.neVoitPlus('Page suivante');
});
