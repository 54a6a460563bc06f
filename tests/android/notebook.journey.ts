import { expect, test } from 'vitest';
import type { EcritDeLaTrace } from '../../src/store/rules/records';
import { lancer } from './launch';
import { DOCUMENTS } from './phone/files';

test('a reader keeps a note, a photo and a voice, hears the voice, and finds all three at the next launch', async () => {
  const tel = await lancer({ bibliotheque: 'quelques-livres', paroles: 'La mine est un monstre.' });
  const garder = async (type: string) => {
    await tel.toucher(/^Garder une trace/);
    await tel.toucher(new RegExp(`^${type}\\. `));
  };
  await tel.toucher(/^Carnet/);

  await garder('Note');
  await tel.taper('Ta note', 'Étienne arrive de nuit.');
  await tel.sAbsenter(60_000, () => {
    // What the reader has erased or changed would also stay there.
    expect(tel.sql('PRAGMA wal_checkpoint')).toMatchObject([{ log: 0 }]);
  });
  await tel.retour();
  await tel.toucher('Continuer');
  await tel.toucher('Garder');
  await tel.voit('Note gardée');

  await garder('Photo');
  await tel.toucher('Autoriser l’appareil photo');
  await tel.toucher('Prendre la photo');
  await tel.taper('La légende', 'Le Voreux');
  await tel.toucher('Reprendre');
  await tel.retour();
  await tel.toucher('Reprendre');
  await tel.toucherDeuxFois('Prendre la photo');
  await tel.toucher('Garder');

  await garder('Voix');
  await tel.attendre(4000);
  await tel.toucher('Recommencer');
  // Nobody touches the screen while they speak.
  await tel.attendre(40_000);
  await tel.retour();
  await tel.toucherDeuxFois(/^Arrêter, /);
  await tel.voit('La mine est un monstre.');
  await tel.toucher('Garder');
  const [{ dureeSon }] = tel.sql<{ dureeSon: number }>("SELECT dureeSon FROM carnet WHERE type = 'voix'") as [never];
  expect(dureeSon).toBeGreaterThan(40_000);
  expect([...tel.veilleurs]).toEqual([]);
  await tel.toucher('Écouter');
  await tel.voit('Pause');

  await tel.ouvrir();
  await tel.toucher(/^Carnet/);
  for (const texte of [/La mine est un monstre/, /Le Voreux/]) await tel.voit(texte);
  // In large print it stands lower than the screen.
  await tel.defiler(300);
  await tel.voit(/Étienne arrive de nuit/);
  const [photo, son] = tel
    .sql<{ fichier: string }>("SELECT photo || COALESCE(son, '') AS fichier FROM carnet WHERE fichier <> '' ORDER BY 1")
    .map(({ fichier }) => fichier);
  expect(tel.sonsJoues).toEqual([son]);
  const fichiers = tel.disque.lister().filter((adresse) => /\.(jpg|m4a)$/.test(adresse));
  expect(fichiers.map((adresse) => adresse.split('/').at(-1)).sort()).toEqual(
    [photo, son].map((adresse) => adresse?.split('/').at(-1)),
  );
});

/** All that can be written with a note, by its field. */
const ECRIT: Record<Exclude<EcritDeLaTrace, 'type' | 'photo' | `retranscription${string}`>, [champ: string, string]> = {
  texte: ['Ta note', 'Étienne arrive de nuit.'],
  repere: ['Repère', 'chapitre 1'],
};

test('all that a reader writes with a note shows on its page, and can be changed there', async () => {
  const tel = await lancer({ bibliotheque: 'quelques-livres' });
  await tel.toucher(/^Carnet/);
  await tel.toucher(/^Garder une trace/);
  await tel.toucher(/^Note\. /);
  for (const [champ, ecrit] of Object.values(ECRIT)) await tel.taper(champ, ecrit);
  await tel.toucher('Garder');
  await tel.toucher(/^La dernière trace, /);
  for (const [, ecrit] of Object.values(ECRIT)) await tel.voit(ecrit);

  await tel.toucher('Plus d’actions');
  await tel.toucher('Modifier');
  for (const [champ, ecrit] of Object.values(ECRIT)) await tel.taper(champ, `${ecrit} Ou presque.`);
  await tel.toucher('Garder');
  await tel.toucher(/^La dernière trace, /);
  for (const [, ecrit] of Object.values(ECRIT)) await tel.voit(`${ecrit} Ou presque.`);
});

test('the notebook of a book goes by its pages, and its margin breaks none of their marks', async () => {
  const marques = ['p. 9', 'p. 45, n. 3', 'p. 112-113', '1024-1028', 'Chapitre 12'];
  const tel = await lancer({
    bibliotheque: 'quelques-livres',
    preparer(un) {
      for (const [rang, marque] of marques.toReversed().entries()) {
        un.sql(
          `INSERT INTO carnet (id, livreId, type, texte, photo, repere, dateCreation)
            SELECT ?, id, 'note', 'Jeanne', '', ?, '2026-03-01T10:00:00.000Z' FROM livres WHERE titre = 'Une vie'`,
          `C-${rang}`,
          marque,
        );
      }
    },
  });
  await tel.ouvrirLeLivre('Une vie');
  await tel.toucher(/^Voir les \d traces/);
  const lues = tel.entendus().flatMap((phrase) => /^Note, Une vie, (.*), le 1/.exec(phrase)?.[1] ?? []);
  expect(lues).toEqual(marques);
});

test('words without a button go at their time, also while the reader goes on touching', async () => {
  const tel = await lancer({ bibliotheque: 'quelques-livres' });
  await tel.toucher(/^Carnet/);
  await tel.toucher(/^Garder une trace/);
  await tel.toucher(/^Note\. /);
  await tel.taper('Ta note', 'Étienne arrive de nuit.');
  await tel.toucher('Garder');
  await tel.voit('Note gardée');
  for (let fois = 0; fois < 4; fois += 1) {
    await tel.toucher(/Notes, \d/);
    await tel.attendre(1000);
  }
  expect(tel.texte()).not.toContain('Note gardée');
});

test('a notebook with 120 photos is printed with every one of them', async () => {
  const tel = await lancer({
    bibliotheque: 'quelques-livres',
    preparer(un) {
      for (let numero = 1; numero <= 120; numero += 1) {
        const photo = `${DOCUMENTS}page-${numero}.jpg`;
        un.disque.ecrire(photo, 'photo');
        un.sql(
          `INSERT INTO carnet (id, livreId, type, texte, photo, dateCreation)
            SELECT ?, min(id), 'photo', 'Une page où l’été s’achève', ?, '2026-03-01T10:00:00.000Z' FROM livres`,
          `C-${numero}`,
          photo,
        );
      }
    },
  });
  await tel.toucher(/^Réglages/);
  await tel.toucher(/^Tes livres à l’abri/);
  await tel.toucher(/^Le carnet/);
  await tel.toucher('Exporter 123 traces');
  await tel.voit(
    /2026-03-10\.pdf est prêt\. À toi de choisir où tu le ranges\. Les photos y sont petites\s: «\sTexte\s» les emporte entières\./,
  );
  expect(tel.impressions.map((page) => page.split('<img class="photo"').length - 1)).toEqual([120]);
});
