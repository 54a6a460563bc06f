import { beforeEach, expect, test } from 'vitest';
import { type App, unTelephoneNeuf } from '../../../tests/phone-in-node';

let app: App;
let livre: string;
beforeEach(async () => {
  app = await unTelephoneNeuf();
  livre = app.unLivre();
});

async function relancer(): Promise<string[]> {
  const { fichiersDesBibliothequesRangees } = await import('../../account/backup/set-aside');
  (await import('./lost-drafts')).jeterCeQuOntLaisseLesBrouillonsPerdus(fichiersDesBibliothequesRangees);
  return Object.keys(app.documents()).sort();
}

const perdre = (...noms: string[]) => {
  for (const nom of noms) app.ecrire(app.DOCUMENTS + nom, nom);
};

test('what lost drafts have left goes, and nothing else', async () => {
  app.uneTraceEnFichier(livre, 'carnet-1.jpg');
  app.uneTraceEnFichier(livre, 'voix-1.m4a');
  perdre('carnet-2.jpg', 'voix-2.m4a', 'couverture-2.jpg', 'carnet-2.jpg.avant');
  expect(await relancer()).toEqual(['carnet-1.jpg', 'carnet-2.jpg.avant', 'couverture-2.jpg', 'voix-1.m4a']);
});

test.each<[string, (adresse: string) => void]>([
  ['by a trace, as bytes', (adresse) => app.base.lancer('UPDATE carnet SET photo = CAST(? AS BLOB)', adresse)],
  [
    'by a trace, in the folder of another phone',
    (adresse) => app.base.lancer('UPDATE carnet SET photo = ?', adresse.replace('file:///', 'file:///ailleurs/')),
  ],
  ['by another table', (adresse) => app.base.lancer('UPDATE editions SET couverturePhoto = ?', adresse)],
])('a photo named %s stays', async (_, citer) => {
  const { adresse } = app.uneTraceEnFichier(livre, 'carnet-1.jpg');
  app.base.lancer("UPDATE carnet SET photo = ''");
  perdre('carnet-2.jpg');
  citer(adresse);
  expect(await relancer()).toEqual(['carnet-1.jpg']);
});

test('a library that was set aside keeps its photos; when one can’t be read, nothing goes', async () => {
  app.uneTraceEnFichier(livre, 'carnet-1.jpg');
  const rangement = app.rangerLaBibliothequeDAvant();
  if (!rangement.ok) throw new Error(rangement.message);
  app.base.lancer('DELETE FROM carnet');
  perdre('carnet-2.jpg');
  expect(await relancer()).toEqual(['carnet-1.jpg']);

  perdre('carnet-3.jpg');
  app.creerLeDossier(`${app.DOCUMENTS}bibliotheques-rangees/illisible.json`);
  expect(await relancer()).toEqual(['carnet-1.jpg', 'carnet-3.jpg']);
});
