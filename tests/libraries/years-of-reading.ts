import { PAYS_PAR_CONTINENT } from '../../src/store/rules/countries';

const TOUS_LES_PAYS = Object.values(PAYS_PAR_CONTINENT).flat();
const PAYS_FREQUENTS = ['France', 'France', 'France', 'Japon', 'États-Unis', 'Italie', 'Belgique', 'Royaume-Uni'];
const LANGUES = [
  'Français',
  'Français',
  'français',
  'Anglais',
  'anglais / Italien',
  'Japonais',
  'Russe',
  'Espagnol',
  'Occitan',
  'Allemand',
  '',
];

export const COUVERTURE_DU_LIVRE_CITE = 'https://covers.openlibrary.org/b/id/cite-L.jpg';

const CITATION = `On n’oublie pas la mer, on s’en éloigne. ${'Elle reste dans les oreilles comme le sable dans les livres, longtemps après l’été. '.repeat(6)}`;

const liste = (valeurs: readonly string[]) => `'${JSON.stringify(valeurs).replaceAll("'", "''")}'`;
const parmi = (valeurs: readonly string[], rang: string) => `(${liste(valeurs)} ->> ((${rang}) % ${valeurs.length}))`;
const jusquA = (combien: number) =>
  `WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < ${combien})`;
const instant = (depuis: string, pas: string) => `strftime('%Y-%m-%dT%H:%M:%fZ', '${depuis}', ${pas})`;
const livre = (rang: string) =>
  `(SELECT id FROM livres WHERE rowid >= ${rang} AND etatLecture <> 'envie' ORDER BY rowid LIMIT 1)`;

/**
 * SQL that gives a library of a hundred books or more all that the statistics count, and all that is easily counted
 * wrong: several authors and countries, re-reads, readings known by their year or month, books that have left,
 * sessions around midnight. Its first book leaves the most traces.
 */
export const DES_ANNEES_DE_LECTURE = `
  UPDATE auteurs SET pays = CASE
    WHEN rowid % 11 = 0 THEN NULL
    WHEN rowid % 7 = 0 THEN json_array('France', 'Sénégal')
    WHEN rowid % 3 = 0 THEN json_array(${parmi(TOUS_LES_PAYS, 'rowid / 3 * 37')})
    ELSE json_array(${parmi(PAYS_FREQUENTS, 'rowid')}) END;
  UPDATE livres SET langueOriginale = ${parmi(LANGUES, 'rowid')},
    genre = CASE WHEN rowid % 13 = 0 THEN NULL WHEN rowid % 4 = 0 THEN 'Littérature générale' ELSE genre END,
    anneePublication = CASE WHEN rowid % 9 = 0 THEN NULL WHEN rowid % 31 = 0 THEN 1600 + rowid * 7 % 201
      WHEN rowid % 4 = 0 THEN 1800 + rowid * 13 % 150 ELSE 1950 + rowid * 29 % 76 END,
    plusChezMoi = CASE WHEN rowid % 17 = 0 THEN json_object('quoi', 'donne', 'places', json_array()) ELSE plusChezMoi END;
  INSERT OR IGNORE INTO livre_auteur (livreId, auteurId, role, ordre)
    SELECT id, (SELECT id FROM auteurs ORDER BY rowid LIMIT 1 OFFSET 6), 'Auteur', 2 FROM livres WHERE rowid % 9 = 2 AND rowid < 120;
  ${jusquA(40)} INSERT INTO lectures (id, livreId, fin, precisionFin)
    SELECT 'L-relue-' || i, ${livre('1 + i % 25 * 3')}, ${instant('2024-12-31T23:30', "(i * 10 - 10) || ' days'")}, 'jour' FROM n;
  ${jusquA(14)} INSERT INTO lectures (id, livreId, fin, precisionFin)
    SELECT 'L-annee-' || i, ${livre('i * 5')}, '2025-01-01T12:00:00.000Z', 'annee' FROM n;
  ${jusquA(3)} INSERT INTO lectures (id, livreId, fin, precisionFin)
    SELECT 'L-mois-' || i, ${livre('i * 11')}, '2025-03-01T12:00:00.000Z', 'mois' FROM n;
  ${jusquA(200)} INSERT INTO seances (id, livreId, debut, fin, duree, pageDepart, pageFin)
    SELECT 'S-soir-' || i, ${livre('i % 50')}, ${instant('2024-12-27T22:40', "(i * 2) || ' days', (i % 3 * 25) || ' minutes'")},
      ${instant('2024-12-28T00:40', "(i * 2) || ' days'")}, 900 + i % 7 * 480, nullif(i % 5, 0) * 20, 90 + i % 30 FROM n;
  ${jusquA(12)} INSERT INTO carnet (id, livreId, type, texte, repere, dateCreation)
    SELECT 'C-mer-' || i, ${livre('1')}, 'citation', '${CITATION}', '42', ${instant('2025-02-20T10:00', "i || ' days'")} FROM n;
  UPDATE carnet SET dateCreation = '2026-03-09T10:00:00.000Z' WHERE id = 'C-mer-12';
  UPDATE editions SET couvertureUrl = '${COUVERTURE_DU_LIVRE_CITE}' WHERE livreId = ${livre('1')};
`;
