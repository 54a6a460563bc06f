import { expect, test } from 'vitest';
import { lancer } from './launch';

test('a reader keeps a note, a photo and a voice, hears the voice, and finds all three at the next launch', async () => {
  const tel = await lancer({ bibliotheque: 'quelques-livres', paroles: 'La mine est un monstre.' });
  const garder = async (type: string) => {
    await tel.toucher(/^Garder une trace/);
    await tel.toucher(new RegExp(`^${type}\\. `));
  };
  await tel.toucher(/^Carnet/);

  await garder('Note');
  await tel.taper('Ta note', 'Étienne arrive de nuit.');
  await tel.sAbsenter(60_000);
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
  await tel.toucher('Prendre la photo');
  await tel.toucher('Garder');

  await garder('Voix');
  await tel.attendre(4000);
  await tel.toucher('Recommencer');
  await tel.attendre(8000);
  await tel.retour();
  await tel.toucher(/^Arrêter, /);
  await tel.voit('La mine est un monstre.');
  await tel.toucher('Garder');
  await tel.toucher('Écouter');
  await tel.voit('Pause');

  await tel.ouvrir();
  await tel.toucher(/^Carnet/);
  for (const texte of [/Étienne arrive de nuit/, /Le Voreux/, /La mine est un monstre/]) await tel.voit(texte);
  const [photo, son] = tel
    .sql<{ fichier: string }>("SELECT photo || COALESCE(son, '') AS fichier FROM carnet WHERE fichier <> '' ORDER BY 1")
    .map(({ fichier }) => fichier);
  expect(tel.sonsJoues).toEqual([son]);
  const fichiers = tel.disque.lister().filter((adresse) => /\.(jpg|m4a)$/.test(adresse));
  expect(fichiers.map((adresse) => adresse.split('/').at(-1)).sort()).toEqual(
    [photo, son].map((adresse) => adresse?.split('/').at(-1)),
  );
});
