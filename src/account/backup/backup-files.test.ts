import { strToU8, unzipSync, zipSync } from 'fflate';
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { type App, reponsesDuTelephone, unTelephoneNeuf } from '../../../tests/phone-in-node';
import { phraseDeLaRecuperation } from '../rules/backup/file-words';

let app: App;
let bibliotheque: Record<string, string[]>;
let archive: Uint8Array;
let texte: Uint8Array;

const FICHIERS = { 'carnet-1.jpg': 'carnet-1.jpg', 'voix-1.m4a': 'voix-1.m4a' };

async function preparer(sur: App) {
  const bilan = await sur.partagerUneSauvegarde();
  if (!bilan.reussi) throw new Error(bilan.message);
  return { bilan, octets: sur.lireLesOctets(sur.CACHE + bilan.nom) };
}

function proposer(contenu: Uint8Array | string): void {
  reponsesDuTelephone()['file-picker'] = { nom: 'sauvegarde', contenu };
}

async function remplacerPar(contenu: Uint8Array) {
  proposer(contenu);
  const lue = await app.choisirUneSauvegarde();
  if (!lue?.lisible) throw new Error(lue?.raison);
  return app.remplacerParLaSauvegardeLue(lue);
}

beforeAll(async () => {
  const ancien = await unTelephoneNeuf();
  const livre = ancien.unLivre();
  for (const nom of Object.keys(FICHIERS)) ancien.uneTraceEnFichier(livre, nom);
  bibliotheque = ancien.bibliotheque();
  archive = (await preparer(ancien)).octets;
  texte = Object.values(unzipSync(archive))[0]!;
});

let ici: string;
beforeEach(async () => {
  app = await unTelephoneNeuf();
  ici = app.unLivre({ titre: 'Le Ciel' });
});

test('an archive brings back every row and every file', async () => {
  app.ecrire(`${app.DOCUMENTS}carnet-1.jpg`, 'another photo');
  expect(await remplacerPar(archive)).not.toHaveProperty('pasPoses');
  expect([app.bibliotheque(), app.documents()]).toEqual([bibliotheque, FICHIERS]);
});

test.each([
  ['under a folder', (entree: string) => `Téléchargements/lectaro-2026-03-10/${entree}`],
  [
    'on a Windows that separates folders in its own way',
    (entree: string) => `lectaro-2026-03-10\\${entree.replace('/', '\\')}`,
  ],
])(
  'an archive that a computer has unpacked, and its reader compressed again %s, brings back as much',
  async (_, dossier) => {
    const { 'fichiers/carnet-1.jpg': photo, 'fichiers/voix-1.m4a': voix } = unzipSync(archive);
    const refaite = zipSync({
      [dossier('fichiers/carnet-1.jpg')]: photo!,
      [dossier('fichiers/voix-1.m4a')]: voix!,
      [dossier('lectaro-2026-03-10.json')]: texte,
      '__MACOSX/lectaro-2026-03-10/._lectaro-2026-03-10.json': strToU8('x'),
    });
    expect(await remplacerPar(refaite)).not.toHaveProperty('pasPoses');
    expect([app.bibliotheque(), app.documents()]).toEqual([bibliotheque, FICHIERS]);
  },
);

test('of several backups that were compressed together, the latest comes back with its own photos', async () => {
  const { octets: ancienne } = await preparer(app);
  const { 'fichiers/carnet-1.jpg': photo, 'fichiers/voix-1.m4a': voix } = unzipSync(archive);
  const ensemble = zipSync({
    'avant/fichiers/carnet-1.jpg': strToU8('another photo'),
    'avant/lectaro-2025-12-31.json': ancienne,
    'lectaro-2026-03-10/fichiers/carnet-1.jpg': photo!,
    'lectaro-2026-03-10/fichiers/voix-1.m4a': voix!,
    'lectaro-2026-03-10/lectaro-2026-03-10.json': texte,
  });
  await remplacerPar(ensemble);
  expect([app.bibliotheque(), app.documents()]).toEqual([bibliotheque, FICHIERS]);
});

test.each([
  ['a new phone takes the names', '', null, ['Élise', 'La bibliothèque du port']],
  ['those of this phone stay', 'Zoé', 'Chez Zoé', ['Zoé', 'Chez Zoé']],
])('a file knows who its library belongs to: %s', async (_, prenom, nom, noms) => {
  app.ecrirePrenom('Élise');
  app.ecrireLeNomDeLaBibliotheque('La bibliothèque du port');
  const { octets } = await preparer(app);
  app = await unTelephoneNeuf();
  if (prenom) app.ecrirePrenom(prenom);
  if (nom) app.ecrireLeNomDeLaBibliotheque(nom);
  await remplacerPar(octets);
  expect([app.lirePrenom(), app.lireLeNomChoisi()]).toEqual(noms);
});

test('the reminders are planned again for the library that came back', async () => {
  app.garderLeRappel({ allume: true, heure: '21:00', jours: [1, 2, 3, 4, 5, 6, 0] });
  await remplacerPar(archive);
  await vi.waitFor(
    () => expect(globalThis.__PAGELIN_TELEPHONE_DU_BANC__!.gardes?.notifications?.length).toBeGreaterThanOrEqual(29),
    { timeout: 30_000 },
  );
});

test('without a file to join the backup is a text, and tells what it lacks', async () => {
  app.supprimer(app.uneTraceEnFichier(ici, 'voix-2.m4a').adresse);
  const { bilan } = await preparer(app);
  expect(bilan).toMatchObject({
    nom: expect.stringMatching(/^lectaro-\d{4}-\d\d-\d\d\.json$/),
    fichiers: 0,
    pasJoints: { photos: 0, voix: 1 },
  });
  expect(app.lireLaDerniereSauvegarde()).toBe(bilan.quand.toISOString());
});

test('a phone that can’t share has made no backup', async () => {
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__!.absents = ['share'];
  expect(await app.partagerUneSauvegarde()).toMatchObject({ reussi: false });
  expect(app.lireLaDerniereSauvegarde()).toBeNull();
});

test('a replacement that the store refuses moves no file', async () => {
  app.ecrire(`${app.DOCUMENTS}carnet-1.jpg`, 'another photo');
  app.commencerUneSeance({ livreId: ici, pageDepart: 1 });
  expect(await remplacerPar(archive)).toMatchObject({
    ok: false,
    raison: expect.stringMatching(/^Une séance de lecture est ouverte/),
  });
  expect(app.documents()).toEqual({ 'carnet-1.jpg': 'another photo' });
});

test('an empty file in the archive is told, and takes the place of none', async () => {
  app.ecrire(`${app.DOCUMENTS}carnet-1.jpg`, 'the photo');
  const creuse = zipSync({
    'a.json': texte,
    'fichiers/carnet-1.jpg': new Uint8Array(),
    'fichiers/SQLite': strToU8('x'),
  });
  expect(await remplacerPar(creuse)).toMatchObject({ ok: true, pasPoses: { photos: 1, voix: 0 } });
  expect(app.documents()).toEqual({ 'carnet-1.jpg': 'the photo' });
});

test('photos and voices are taken back from an archive without touching the books', async () => {
  await remplacerPar(texte);
  app.supprimer(app.uneTraceEnFichier(app.unLivre({ titre: 'Le Ciel' }), 'carnet-2.jpg').adresse);
  app.ecrire(`${app.DOCUMENTS}carnet-1.jpg`, '');
  const avant = app.bibliotheque();
  const recuperer = async (contenu: Uint8Array) => {
    proposer(contenu);
    return phraseDeLaRecuperation((await app.recupererLesFichiersDUneSauvegarde())!);
  };
  expect(await recuperer(texte)).toMatch(/^Ce fichier n’emporte ni photo ni voix/);
  expect(await recuperer(zipSync({ 'a.txt': texte }))).toBe('Ce fichier .zip n’est pas une sauvegarde.');
  expect(await recuperer(archive)).toBe(
    '1 photo et 1 voix ont retrouvé leur place. 1 photo manque encore : ce fichier ne la contient pas.',
  );
  expect([app.bibliotheque(), app.documents()]).toEqual([avant, FICHIERS]);
});

test('two libraries set aside in the same minute are both kept, the last one first', () => {
  vi.setSystemTime(new Date('2026-03-10T23:59:10Z'));
  app.rangerLaBibliothequeDAvant();
  app.unLivre();
  app.rangerLaBibliothequeDAvant();
  vi.useRealTimers();
  const noms = ['lectaro-avant-2026-03-11-00-00.json', 'lectaro-avant-2026-03-10-23-59.json'];
  expect(app.lesBibliothequesDAvant()).toEqual(noms);
  expect(noms.map(app.relireLaBibliothequeRangee)).toMatchObject([{ livres: 2 }, { livres: 1 }]);
});

describe('a file that is no backup', () => {
  const avec = (nom: string, contenu: Uint8Array = strToU8('x')) => zipSync({ 'a.json': texte, [nom]: contenu });

  /** The list at the end of an archive then tells this size for its last entry. */
  function quiDitPeser(zip: Uint8Array, octets: number): Uint8Array {
    const fiche = Buffer.from(zip).lastIndexOf('PK\x01\x02', undefined, 'latin1');
    new DataView(zip.buffer).setUint32(fiche + 24, octets, true);
    return zip;
  }
  const retournee = (place: number) => archive.map((octet, rang) => (rang === place ? octet ^ 4 : octet));
  const beaucoupDeRien = () => avec('fichiers/carnet-1.jpg', new Uint8Array(24 * 1024 * 1024));

  const ABIME = 'Le fichier n’a pas pu être ouvert. Il est abîmé ou incomplet.';
  const LOURD = 'Le fichier n’a pas pu être ouvert. Il est bien trop lourd pour être une sauvegarde.';
  const ETRANGER = 'Le fichier n’a pas pu être ouvert. Il nomme des fichiers qui ne sont pas ceux d’une sauvegarde.';

  test.each<[string, () => Uint8Array | string, string | RegExp]>([
    ['empty', () => '', 'Ce fichier est vide.'],
    ['a text cut short', () => texte.slice(0, 500), /ce n’est pas un texte JSON/],
    ['of another app', () => '{"format":"autre"}', 'Ce fichier n’est pas une sauvegarde de Pagelin.'],
    [
      'an archive of something else',
      () => zipSync({ 'a/b.json': texte }),
      'Ce fichier .zip ne contient pas de sauvegarde.',
    ],
    [
      'a folder with a name that climbs',
      () => zipSync({ 'd/lectaro-1.json': texte, 'd/fichiers/../../lectaro.db': texte }),
      ETRANGER,
    ],
    ['an archive cut short', () => archive.slice(0, -40), ABIME],
    ['a bit flipped in the document', () => retournee(200), ABIME],
    ['a bit flipped in a voice', () => retournee(Buffer.from(archive).indexOf('m4avoix-1') + 5), ABIME],
    ['a name that climbs', () => avec('fichiers/../SQLite/lectaro.db'), ETRANGER],
    ['a name that climbs once decoded', () => avec('fichiers/..%2FSQLite%2Flectaro.db'), ETRANGER],
    ['an entry of gigabytes', () => quiDitPeser(avec('fichiers/carnet-1.jpg'), 4e9), LOURD],
    ['a photo that unpacks to a thousand times its size', beaucoupDeRien, LOURD],
    ['the same, which says it is small', () => quiDitPeser(beaucoupDeRien(), 10), ABIME],
  ])('%s: it is told, and nothing changes', async (_, fichier, raison) => {
    app.uneTraceEnFichier(ici, 'voix-1.m4a');
    const avant = [app.bibliotheque(), app.documents()];
    proposer(fichier());
    const attendue = typeof raison === 'string' ? raison : expect.stringMatching(raison);
    expect(await app.choisirUneSauvegarde()).toEqual({ lisible: false, raison: attendue });
    await app.recupererLesFichiersDUneSauvegarde();
    expect([app.bibliotheque(), app.documents()]).toEqual(avant);
    expect(app.lister(app.CACHE).flatMap(({ adresse }) => app.lister(adresse))).toEqual([]);
  });
});
