import { beforeEach, expect, test, vi } from 'vitest';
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

test('what was kept for a trace, a form, a wish or a page that the app’s end took goes, and nothing else', async () => {
  app.uneTraceEnFichier(livre, 'carnet-1.jpg');
  app.uneTraceEnFichier(livre, 'voix-1.m4a');
  perdre('carnet-2.jpg', 'voix-2.m4a', 'couverture-brouillon-2.jpg', 'auteur-A1-2.jpg', 'maison-M1-2.jpg');
  perdre('dedicace-2.jpg');
  perdre('carnet-2.jpg.avant', 'profil-2.jpg', 'vacances.jpg');
  expect(await relancer()).toEqual([
    'carnet-1.jpg',
    'carnet-2.jpg.avant',
    'profil-2.jpg',
    'vacances.jpg',
    'voix-1.m4a',
  ]);
});

const ailleurs = (adresse: string) => adresse.replace('file:///', 'file:///ailleurs/');

test.each<[string, string, (adresse: string) => void]>([
  [
    'by a trace, as bytes',
    'carnet-1.jpg',
    (adresse) => app.base.lancer('UPDATE carnet SET photo = CAST(? AS BLOB)', adresse),
  ],
  [
    'by a trace, in the folder of another phone',
    'carnet-1.jpg',
    (adresse) => app.base.lancer('UPDATE carnet SET photo = ?', ailleurs(adresse)),
  ],
  [
    'by another table',
    'carnet-1.jpg',
    (adresse) => app.base.lancer('UPDATE editions SET couverturePhoto = ?', adresse),
  ],
  [
    'as a cover, in the folder of another phone',
    'couverture-E1.jpg',
    (adresse) => app.base.lancer('UPDATE editions SET couverturePhoto = ?', ailleurs(adresse)),
  ],
  [
    'as a portrait',
    'auteur-A1.jpg',
    (adresse) => app.base.lancer("INSERT INTO auteurs (id, nomAffichage, photo) VALUES ('A1', 'Ana', ?)", adresse),
  ],
  [
    'as a logo',
    'maison-M1.jpg',
    (adresse) =>
      app.base.lancer("INSERT INTO editeurs (id, nom, nomNormalise, logo) VALUES ('M1', 'Un', 'un', ?)", adresse),
  ],
  [
    'by what was begun when the phone ended the app',
    'carnet-1.jpg',
    (adresse) => app.base.lancer("INSERT INTO reglages VALUES ('commence', ?)", JSON.stringify({ photo: adresse })),
  ],
])('a photo named %s stays', async (_, nom, citer) => {
  const { adresse } = app.uneTraceEnFichier(livre, nom);
  app.base.lancer("UPDATE carnet SET photo = ''");
  perdre('carnet-2.jpg');
  citer(adresse);
  expect(await relancer()).toEqual([nom]);
});

test('a launch reads the whole library only where a file is left that no photo, cover or voice names, here or set aside', async () => {
  const { adresse } = app.uneTraceEnFichier(livre, 'couverture-E1.jpg');
  app.base.lancer('UPDATE editions SET couverturePhoto = ?', adresse);
  app.base.lancer("UPDATE carnet SET photo = ''");
  const { jeterCeQuOntLaisseLesBrouillonsPerdus } = await import('./lost-drafts');
  const lireLesRanges = vi.fn(() => new Set<string>());
  jeterCeQuOntLaisseLesBrouillonsPerdus(lireLesRanges);
  expect(lireLesRanges).not.toHaveBeenCalled();
  perdre('couverture-2.jpg');
  const demandes = vi.spyOn(app.base, 'toutes');
  const colonnesLues = () => demandes.mock.calls.filter(([sql]) => sql.includes('CAST(')).length;
  jeterCeQuOntLaisseLesBrouillonsPerdus(() => new Set(['couverture-2.jpg']));
  expect(colonnesLues()).toBe(0);
  jeterCeQuOntLaisseLesBrouillonsPerdus(lireLesRanges);
  expect([lireLesRanges.mock.calls.length, colonnesLues() > 0]).toEqual([1, true]);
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
