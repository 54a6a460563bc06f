import { expect, test } from 'vitest';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import { allumerLeJournal, eteindreLeJournal } from '../backup/journal';
import { base } from '../database/base';
import {
  compterLignes,
  decrireColonnes,
  decrireFichier,
  lignesPourLeRelais,
  lireLignesBrutes,
  listerTables,
  livresPourLeDoublon,
} from './inspector';

test('only the tables of the library can be looked into', () => {
  allumerLeJournal();
  expect(listerTables()).toHaveLength(20);
  for (const nom of ['_en_ligne_journal', 'sqlite_master', 'livres; DROP TABLE livres', 'absente']) {
    expect([decrireColonnes(nom), lireLignesBrutes(nom, 10, 0), compterLignes(nom)]).toEqual([[], [], 0]);
  }
  eteindreLeJournal();
});

test('rows come in the order of their key, page by page', () => {
  base.lancer("INSERT INTO themes VALUES ('T-2', 'Mer', 'mer'), ('T-1', 'Exil', 'exil'), ('T-3', 'Nuit', 'nuit')");
  expect(decrireColonnes('themes')[0]).toEqual({ nom: 'id', type: 'TEXT', clePrimaire: true, obligatoire: true });
  expect(decrireColonnes('livre_auteur').map(({ clePrimaire }) => clePrimaire)).toEqual([true, false, false, false]);
  expect(lireLignesBrutes('themes', 2, 1).map(({ id }) => id)).toEqual(['T-2', 'T-3']);
  expect([lireLignesBrutes('themes', 10, 3), compterLignes('themes')]).toEqual([[], 3]);
  expect(decrireFichier()).toMatchObject({ nom: 'lectaro.db', versionSQLite: expect.stringMatching(/^3\./) });
  expect(decrireFichier().octets).toBeGreaterThan(4096);
});

test('every book is told, the wished and the departed ones too', () => {
  base.executer(`
    INSERT INTO livres (id, titre, etatLecture, dateFin, plusChezMoi) VALUES
      ('B-1', 'Un', 'Lu', '2019-01-01T12:00:00.000Z', '{"quoi":"donne"}'), ('B-2', 'Deux', 'envie', NULL, '{"quoi":"mangé"}');
    INSERT INTO auteurs (id, nomAffichage) VALUES ('A-1', 'Anne'), ('A-2', 'Zoé');
    INSERT INTO livre_auteur VALUES ('B-1', 'A-1', 'Auteur', 2), ('B-1', 'A-2', 'Auteur', 1);
    INSERT INTO editions (id, livreId, pages) VALUES ('E-1', 'B-1', 100);
    INSERT INTO lectures VALUES ('L-1', 'B-1', '2019-01-01T12:00:00.000Z', 'annee');
    INSERT INTO carnet (id, livreId, type, dateCreation) VALUES ('C-1', 'B-1', 'note', '2025'), ('C-2', 'B-1', 'voix', '2025');
    INSERT INTO themes_carnet (id, nom, nomNormalise) VALUES ('TC-1', 'Nuit', 'nuit'), ('TC-2', 'Mer', 'mer');
    INSERT INTO carnet_theme VALUES ('C-1', 'TC-1', 1), ('C-1', 'TC-2', 2), ('C-2', 'TC-1', 1);
    INSERT INTO etageres (id, nom, rang, creeeLe) VALUES ('T-1', 'Salon', 1, '2025');
    INSERT INTO etagere_livre VALUES ('T-1', 'B-1', 1);
  `);
  expect(livresPourLeDoublon()).toEqual([
    { id: 'B-1', titre: 'Un', auteurs: ['Zoé', 'Anne'], envie: false, parti: true },
    { id: 'B-2', titre: 'Deux', auteurs: [], envie: true, parti: false },
  ]);
  expect(lignesPourLeRelais()).toEqual([
    {
      id: 'B-1',
      titre: 'Un',
      etatLecture: 'Lu',
      note: null,
      dateFin: '2019-01-01T12:00:00.000Z',
      precisionFin: 'annee',
      plusChezMoi: '{"quoi":"donne"}',
      auteurs: '["Zoé","Anne"]',
      pages: 100,
      acquisition: null,
      passages: 2,
      themesCarnet: '["Mer","Nuit"]',
      etageres: '["Salon"]',
    },
    expect.objectContaining({ id: 'B-2', pages: null, passages: 0, themesCarnet: '[]', etageres: '[]' }),
  ]);
});

test('only the books that may bear the given titles are read, whatever signs these have', () => {
  viderLaBibliotheque();
  for (const titre of ['Programmer en C++', 'La Nuit', 'Henri IV', 'Thorgal 36', 'Le Port']) unLivre({ titre });
  const connus = livresPourLeDoublon(['Programmer en C++', 'Nuit', 'Henri IV', 'Aniel (Thorgal, tome 36)']);
  expect(connus.map(({ titre }) => titre).sort()).toEqual(['Henri IV', 'La Nuit', 'Programmer en C++', 'Thorgal 36']);
});
