import { expect, test } from 'vitest';
import { lancer } from './launch';
import { DOCUMENTS } from './phone/files';
import { nomDe } from './phone/reading';

test('a reader builds a shelf, lifts a book, shares the shelf, and sends a list of wishes', async () => {
  const tel = await lancer({ bibliotheque: 'des-etageres' });
  await tel.toucher(/^Étagère/);
  await tel.toucher('Plus d’options');
  await tel.toucher('Univers');
  await tel.toucher('Rustique');
  await tel.retour();
  // A gradient that the phone's side can't read is dropped without a word.
  const degrades = tel
    .vues()
    .flatMap(({ enfants }) => enfants)
    .map(({ props }) => props.experimental_backgroundImage)
    .filter(Boolean);
  expect(degrades.length).toBeGreaterThan(20);
  expect(degrades).not.toContainEqual([]);

  await tel.toucher('Construire une étagère');
  await tel.taper('Nom de l’étagère', 'Été');
  await tel.toucher('Créer');
  await tel.toucher('Ranger des livres');
  await tel.toucher(/^Indiana/);
  await tel.toucher(/^Aurélia/);
  await tel.toucher('Enregistrer · 2 ajoutés');
  await tel.toucher(/^Aurélia.*2e sur 2/, { pendant: 700 });
  await tel.toucher('Mettre de face');
  await tel.voit('Aurélia, Gérard de Nerval, 1er sur 2, de face.');
  await tel.agir('Déplacer Indiana', 'Monter');
  await tel.voit('Indiana, George Sand, 1er sur 2, de face.');

  await tel.toucher(/^Indiana.*Ouvrir la fiche/, { pendant: 700 });
  await tel.voit('Partager la fiche de lecture');
  await tel.retour();
  await tel.neVoitPlus('Fermer l’aperçu');
  await tel.toucher('Partager l’étagère');
  await tel.toucher('Partager');
  await tel.jusquA(() => tel.partages.length === 1);
  expect(tel.captures).toHaveLength(1);
  await tel.neVoitPlus('Préparation…');
  await tel.retour();
  await tel.voit('Été. 2 livres. De face : Indiana.');

  await tel.toucher(/^Livres/);
  await tel.toucher(/^Tes envies,/);
  await tel.toucher('Plus d’options');
  await tel.toucher('Partager mes envies');
  await tel.toucher('Partager 5 envies');
  await tel.toucher('Texte');
  await tel.toucher('Copier la liste');
  expect(String(tel.pressePapiers)).toContain('Consuelo, George Sand');
  await tel.retour();
  await tel.retour();
  await tel.voit('Mes livres');
});

test('the photo of a deleted wish stays while the wish can come back, and no longer', async () => {
  const tel = await lancer({ bibliotheque: 'des-etageres' });
  const photo = `${DOCUMENTS}couverture-aurelia.jpg`;
  tel.disque.ecrire(photo, 'jpeg');
  tel.sql(`UPDATE editions SET couverturePhoto = '${photo}'
    WHERE livreId = (SELECT id FROM livres WHERE titre = 'Aurélia')`);
  await tel.toucher(/^Livres/);
  await tel.toucher(/^Tes envies,/);
  const supprimer = async () => {
    await tel.toucher('Plus d’options');
    await tel.toucher('Supprimer des envies');
    await tel.toucher('Aurélia');
    await tel.toucher('Supprimer 1 envie');
    await tel.voit('Envie supprimée');
  };

  await supprimer();
  await tel.toucher('Annuler');
  await tel.attendre(15_000);
  await tel.defiler(400);
  await tel.voit('Aurélia, Gérard de Nerval. Rang 4 sur 5.');
  expect(tel.disque.existe(photo)).toBe(true);

  await supprimer();
  expect(tel.disque.existe(photo)).toBe(true);
  await tel.retour();
  await tel.attendre(15_000);
  await tel.neVoitPlus('Envie supprimée');
  expect(tel.disque.existe(photo)).toBe(false);
});

test('shelves that the list is thrown to have their books too', async () => {
  const tel = await lancer({ bibliotheque: 'soixante-etageres' });
  await tel.toucher(/^Étagère/);
  const livresEnVue = () => tel.vues().filter((vue) => /Ouvrir l’étagère$/.test(nomDe(vue))).length;
  const enHaut = livresEnVue();
  await tel.defiler(6000);
  expect(livresEnVue()).toBeGreaterThanOrEqual(enHaut);
});
