import { beforeEach, expect, test } from 'vitest';
import { type App, LEA, lancer, reponsesDuTelephone, unTelephoneNeuf } from '../../../tests/phone-in-node';
import { FICHIER_DE_LA_BASE } from './file-name';

let app: App;
let livre: string;
beforeEach(async () => {
  app = await unTelephoneNeuf();
  livre = app.unLivre({ titre: 'Un titre à taire' });
});

/** What whoever gets hold of the database file can still read there. */
async function seLitEncore(...textes: string[]): Promise<string[]> {
  const { fichierDeLaBase } = await import('../../phone/data/sqlite.web');
  const { octetsDe } = await import('../../phone/data/pieced-file');
  const contenu = Buffer.from(octetsDe(fichierDeLaBase(FICHIER_DE_LA_BASE)));
  return textes.filter((texte) => contenu.includes(texte));
}

test('what was written over, or erased with its book, can no longer be read in the file', async () => {
  const long = 'Une impression longue, sur plus d’une page. '.repeat(200);
  app.changerImpression(livre, { impression: 'Une impression à taire' });
  app.changerImpression(livre, { impression: long });
  const autre = app.unLivre({ titre: 'Un autre titre à taire' });
  expect(await seLitEncore('Une impression longue', 'Un autre titre à taire')).toHaveLength(2);
  app.changerImpression(livre, { impression: 'Finalement, non.' });
  app.supprimerLivre(autre);
  expect(
    await seLitEncore('Une impression à taire', 'Une impression longue', 'Un autre titre à taire', 'Finalement, non.'),
  ).toEqual(['Finalement, non.']);
});

test('a browser keeps nothing readable of an emptied library, nor of the reader who signs out', async () => {
  for (let rang = 0; rang < 200; rang += 1) app.unLivre({ titre: `Un titre à taire, ${rang}` });
  app.ecrireLAdresseDuCompte(LEA);
  expect(await seLitEncore('Un titre à taire', LEA)).toHaveLength(2);
  expect(await app.viderMaBibliotheque()).toMatchObject({ ok: true });
  expect(await seLitEncore('Un titre à taire', LEA)).toEqual([LEA]);
  expect(app.effacerToutesLesDonnees()).toEqual({ ok: true });
  expect(await seLitEncore(LEA)).toEqual([]);
});

test.each(['viderMaBibliotheque', 'viderLAncienTelephone'] as const)(
  '%s leaves nothing readable in a phone’s file by the time the first photo goes',
  async (vider) => {
    reponsesDuTelephone().system = { nom: 'android' };
    app = await lancer();
    for (let rang = 0; rang < 200; rang += 1) app.unLivre({ titre: `Un titre à taire, ${rang}` });
    app.uneTraceEnFichier(livre, 'carnet-1.jpg');
    const pagesLibres = () => app.base.premiere<{ freelist_count: number }>('PRAGMA freelist_count')!.freelist_count;
    const restees: number[] = [];
    const { fichiers } = globalThis.__PAGELIN_DISQUE__!;
    fichiers.delete = (adresse) => {
      if (adresse.endsWith('.jpg')) restees.push(pagesLibres());
      return Map.prototype.delete.call(fichiers, adresse);
    };
    expect(await app[vider]()).toMatchObject({ ok: true });
    expect([restees, pagesLibres()]).toEqual([[0], 0]);
  },
);
