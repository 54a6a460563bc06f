import { beforeEach, expect, test } from 'vitest';
import type { CataloguesDuBanc } from '../../../tests/catalogues';
import { brancherLesCatalogues } from '../../../tests/catalogues-in-node';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import { chercherLivres, editionPrincipale } from '../../store/books/books';
import { modifierEdition, modifierLivre } from '../../store/books/editing';
import { base } from '../../store/database/base';
import { appliquerLesSouhaits, lignesDeLImport } from '../import/imported-lines';
import { lireUnTableauImporte, souhaitsDeLImport } from '../rules/import-table';
import { ecrireLesLignes } from './batch-write';
import { completerLesEditionsAttendues } from './late-records';
import { sansAttendre } from './without-waiting';

let catalogues: CataloguesDuBanc;

beforeEach(() => {
  viderLaBibliotheque();
  catalogues = brancherLesCatalogues();
});

/** Files these rows, "isbn;titre;auteur;éditeur;statut", with their own words. */
async function rangerTelQuel(...rangees: string[]): Promise<void> {
  const { lignes: importees } = lireUnTableauImporte(['isbn;titre;auteur;éditeur;statut', ...rangees].join('\n'));
  const attendues = lignesDeLImport(importees);
  const { lignes } = appliquerLesSouhaits((await sansAttendre(attendues))(attendues), souhaitsDeLImport(importees));
  expect(ecrireLesLignes(lignes)).toMatchObject({ ok: true, lignes: [] });
}

/** Title, number, publisher, year, pages and cover of each edition. */
function editions() {
  const toutes = base.toutes<{ titre: string; isbn: string | null }>(
    `SELECT titre, isbn, nom AS editeur, anneeEdition AS annee, pages, couvertureUrl <> '' AS illustree
     FROM livres JOIN editions ON livreId = livres.id LEFT JOIN editeurs ON editeurs.id = editeurId ORDER BY titre, isbn`,
  );
  return toutes.map((edition) => Object.values(edition));
}

test('books filed with the words of a list get the rest later, and keep what they have', async () => {
  unLivre({ titre: 'Anna Karénine', auteur: 'Léon Tolstoï', isbn: '9782070392520' });
  await rangerTelQuel(
    '9782040110109;Le phare, mon préféré;J. Dupont;;Lu',
    ';Jardin noir;Homérine;;Envie',
    ';Les Heures du jardin;Jeanne Dupont;Une autre maison;Lu',
    ';Jardins d’enfance;Un homonyme;;Lu',
    ';Anna Karénine;Leo Tolstoy;;Lu',
    // The number of "La Mer" by Ana Sol.
    '9782040110017;Le Parfum;Patrick Süskind;;Lu',
    '9782040110208;Les marées du nord;J. D.;;Lu',
    // The family name first, and a title of the reader's own.
    '9782370110619;Le Chemin du sel;Marsh Ellen;;Lu',
  );
  modifierEdition(editionPrincipale(chercherLivres('préféré', 'titre')[0]!.id)!.id, { pages: 7 });
  await completerLesEditionsAttendues();
  expect(editions()).toEqual([
    // The number stays with the book that has it.
    ['Anna Karénine', null, 'Gallimard', 1994, 909, 1],
    ['Anna Karénine', '9782070392520', null, null, null, 0],
    ['Jardin noir', '9782040112097', 'Éditions du Lierre', 2008, 219, 1],
    ['Jardins d’enfance', null, null, null, null, 0],
    ['Le Chemin du sel', '9782370110619', 'Le Phare', 2013, 430, 1],
    ['Le Parfum', '9782040110017', null, null, null, 0],
    ['Le phare, mon préféré', '9782040110109', 'Éditions du Lierre', 2004, 7, 1],
    ['Les Heures du jardin', null, 'Une autre maison', null, null, 1],
    ['Les marées du nord', '9782040110208', 'Éditions du Lierre', 2019, 264, 1],
  ]);
  catalogues.demandes.length = 0;
  expect(await completerLesEditionsAttendues()).toBe(0);
  expect(catalogues.demandes).toEqual([]);
});

test('what is told of a book that the reader corrects meanwhile is asked for anew', async () => {
  await rangerTelQuel(';Jardin noir;Homérine;;Lu');
  const [livre] = chercherLivres('jardin', 'titre');
  const { http } = catalogues;
  catalogues.http = async (...demande) => {
    modifierLivre(livre!.id, { titre: 'Jardins d’enfance' });
    return http(...demande);
  };
  expect(await completerLesEditionsAttendues()).toBe(0);
  expect(editions()).toEqual([['Jardins d’enfance', null, null, null, null, 0]]);
  catalogues.http = http;
  modifierLivre(livre!.id, { titre: 'Jardin noir' });
  expect(await completerLesEditionsAttendues()).toBe(1);
});

test('a field that the reader has emptied since stays empty', async () => {
  await rangerTelQuel('9782040110109;Le phare;J. Dupont;Une autre maison;Lu');
  modifierEdition(editionPrincipale(chercherLivres('phare', 'titre')[0]!.id)!.id, { editeur: '' });
  expect(await completerLesEditionsAttendues()).toBe(1);
  expect(editions()).toEqual([['Le phare', '9782040110109', null, 2004, 318, 1]]);
});

test('what the catalogues are silent about waits for the next opening, however often the network goes', async () => {
  await rangerTelQuel('9782040110109;Le phare;J. Dupont;;Lu', ';Jardin noir;Homérine;;Lu');
  catalogues.humeurs = { bnf: { panne: 'coupee' }, openLibrary: { panne: 'coupee' } };
  expect(await completerLesEditionsAttendues()).toBe(0);
  expect(await completerLesEditionsAttendues()).toBe(0);
  catalogues.humeurs = {};
  expect(await completerLesEditionsAttendues()).toBe(2);
});
