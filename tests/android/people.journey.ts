import { expect, test } from 'vitest';
import { lEncyclopedie } from '../encyclopedia/encyclopedia';
import { lancer } from './launch';
import { LIEU_D_UNE_PHOTO } from './phone/pictures';

test('the writer of the day is read, an author’s page is completed and corrected, and a publisher learns its town', async () => {
  const tel = await lancer({ bibliotheque: 'quelques-livres', serveur: lEncyclopedie().serveur });
  await tel.toucher('Ce jour a vu naître Maëlle Kervadec, le 10 mars.');
  await tel.toucher('Ajouter La Maison du passeur à tes envies');
  await tel.toucher('Partager cet anniversaire');
  await tel.voit('Prix Nobel de littérature, 1971');
  await tel.retour();
  await tel.retour();

  await tel.ouvrirLeLivre('Madame Bovary');
  await tel.toucher('Gustave Flaubert. Ouvrir sa fiche.');
  await tel.voit('12 décembre 1821 · Rouen');
  await tel.toucher('Salammbô, 1862, ajouter à mes envies');
  await tel.toucher(/^Photo.:.Nadar/);
  expect(tel.liensOuverts).toEqual(['https://commons.wikimedia.org/wiki/File%3AGustave_Flaubert_par_Nadar.jpg']);

  await tel.toucher('Plus d’actions');
  await tel.toucher('Modifier');
  await tel.toucher('Ajouter un pays');
  await tel.taper('Chercher un pays', 'egy');
  await tel.toucher('Égypte');
  await tel.retour();
  await tel.voit('Quitter sans enregistrer ?');
  await tel.retour();
  await tel.toucher('Enregistrer');
  await tel.voit('1821 – 1880 · France · Égypte');
  await tel.toucher('Partager cette fiche');
  await tel.voit('2 livres chez moi');

  await tel.attendre(20_000);
  await tel.jusquA(() => tel.sql("SELECT id FROM editeurs WHERE ville = 'Paris'").length === 1);
  expect(tel.sql("SELECT titre FROM livres WHERE wikidata <> '' ORDER BY titre")).toEqual([
    { titre: 'La Maison du passeur' },
    { titre: 'Salammbô' },
  ]);

  // A site that is only asked for words learns nothing to know this phone by; one that gave a picture, until the next launch.
  expect([...tel.reseau.cookies]).toEqual(['commons.wikimedia.org']);
  await tel.ouvrir();
  await tel.attendre(20_000);
  expect([...tel.reseau.cookies]).toEqual([]);
});

test('an author’s page that got no answer asks again when it is next opened', async () => {
  const { serveur } = lEncyclopedie();
  let enPanne = /wiki/;
  const tel = await lancer({
    bibliotheque: 'quelques-livres',
    serveur: (demande) => (enPanne.test(demande.url) ? new Response('', { status: 503 }) : serveur(demande)),
  });
  await tel.ouvrirLeLivre('Madame Bovary');
  await tel.toucher('Gustave Flaubert. Ouvrir sa fiche.');
  await tel.attendre(1000);
  await tel.retour();
  // Found this time, without the text about him.
  enPanne = /extracts/;
  await tel.toucher('Gustave Flaubert. Ouvrir sa fiche.');
  await tel.voit('12 décembre 1821 · Rouen');
  await tel.retour();
  enPanne = /^$/;
  await tel.toucher('Gustave Flaubert. Ouvrir sa fiche.');
  await tel.voit(/Gustave Flaubert est un écrivain français/);
});

test('a portrait out of the reader’s photos doesn’t keep where it was taken', async () => {
  const tel = await lancer({ bibliotheque: 'quelques-livres' });
  await tel.ouvrirLeLivre('Le Rouge et le Noir');
  await tel.toucher('Stendhal. Ouvrir sa fiche.');
  await tel.toucher('Plus d’actions');
  await tel.toucher('Modifier');
  await tel.toucher('Ajouter une image');
  await tel.toucher('Enregistrer');
  await tel.voit('Portrait de Stendhal');
  const [portrait] = tel.sql<{ photo: string }>("SELECT photo FROM auteurs WHERE photo <> ''");
  expect(Buffer.from(tel.disque.octets(portrait!.photo)).includes(LIEU_D_UNE_PHOTO)).toBe(false);
});

test('a link doesn’t lead away from a biography that is being written', async () => {
  const tel = await lancer({ bibliotheque: 'quelques-livres' });
  await tel.ouvrirLeLivre('Madame Bovary');
  await tel.toucher('Gustave Flaubert. Ouvrir sa fiche.');
  await tel.toucher('Ajouter une biographie');
  await tel.taper('Biographie', 'Il criait ses phrases.');
  await tel.suivreLeLien('pagelin://accueil');
  await tel.toucher('Enregistrer');
  expect(tel.sql("SELECT nomAffichage FROM auteurs WHERE biographie = 'Il criait ses phrases.'")).toEqual([
    { nomAffichage: 'Gustave Flaubert' },
  ]);
});
