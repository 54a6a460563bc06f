/*
 * Starts the database module again and again on an in-memory disk and checks what each start
 * leaves behind: tables, rows, logged lines and number of writes. What passes from one launch to
 * the next is what DISQUE holds, because the modules are reset and imported anew each time. A test
 * prepares a file, either with a launch or with raw SQL run outside one, then launches and
 * compares. Most scenarios launch once more, to prove that a finished migration has nothing left
 * to do. The logged lines and the write count are shared variables that start from zero at each
 * launch, so they have to be read before the next one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DISQUE } from '../../phone/data/memory-disk';
import { enMorceaux, octetsDe } from '../../phone/data/pieced-file';
import type { Base } from '../../phone/data/sqlite';
import { FICHIER_DE_LA_BASE } from './file-name';

/** Works with editions in a text column, words in lists, and a cut title; publishers are not born yet. */
const PREMIERE_FORME = `
  CREATE TABLE livres (
    id TEXT PRIMARY KEY NOT NULL, titre TEXT NOT NULL, titreOriginal TEXT, auteurs TEXT, isbn TEXT, editeur TEXT,
    collection TEXT, anneePublication INTEGER, anneeEdition INTEGER, langueOriginale TEXT, langueEdition TEXT,
    paysOrigine TEXT, familleGenre TEXT, genre TEXT, resume TEXT, mouvement TEXT, serie TEXT, themes TEXT, tags TEXT,
    support TEXT, couvertureUrl TEXT, etatLecture TEXT, statut TEXT, emplacement TEXT, preteA TEXT, recherche TEXT
  );
  CREATE TABLE auteurs (
    id TEXT PRIMARY KEY NOT NULL, nomAffichage TEXT NOT NULL, prenom TEXT, nom TEXT, dateNaissance TEXT,
    dateDeces TEXT, nationalite TEXT, langueEcriture TEXT
  );
  CREATE TABLE editeurs (id TEXT PRIMARY KEY NOT NULL, nom TEXT NOT NULL, nomNormalise TEXT NOT NULL);
  CREATE TABLE editions (
    id TEXT PRIMARY KEY NOT NULL, livreId TEXT NOT NULL REFERENCES livres(id), isbn TEXT, editeur TEXT,
    collection TEXT, anneeEdition INTEGER, langueEdition TEXT, format TEXT, reliure TEXT, support TEXT,
    couvertureUrl TEXT, narrateur TEXT, dureeMinutes INTEGER
  );
  INSERT INTO livres (id, titre, titreOriginal, auteurs, isbn, familleGenre, genre, themes, tags, etatLecture, statut,
                      emplacement, preteA) VALUES
    ('B0022', 'Parle-leur de batailles, de rois...', NULL, '["Anne de Lanval"]', '9782000000011', 'Nouvelles', 'Épopée',
     '["Forêt", "foret", "Mer"]', '["à relire"]', 'En pause', 'Prêté', 'Salon', 'Léo'),
    ('B0002', 'L’Île', 'Остров (Ostrov)', 'rien de lisible', NULL, NULL, NULL, 'la mer', NULL, 'Lu', '', NULL, NULL);
  INSERT INTO auteurs VALUES ('A0001', 'Anne de Lanval', 'Anne', 'de Lanval', NULL, NULL, 'Russo-belge', 'Français / Russe');
  INSERT INTO editeurs VALUES ('M0007', 'Éditions du Lac', 'editionsdulac');
  INSERT INTO editions (id, livreId, isbn, editeur, narrateur) VALUES
    ('E0001', 'B0022', '9782000000011', 'Editions du lac', 'Zoé Petit et Anne de Lanval'),
    ('E0002', 'B0002', NULL, 'Азбука', NULL);
  CREATE TABLE livre_auteur (
    livreId TEXT NOT NULL REFERENCES livres(id), auteurId TEXT NOT NULL REFERENCES auteurs(id), role TEXT NOT NULL,
    ordre INTEGER, PRIMARY KEY (livreId, auteurId)
  );
  INSERT INTO livre_auteur VALUES ('B0022', 'A0001', 'Auteur', 1);
  PRAGMA user_version = 2;
`;

/**
 * Added to a new file, which it takes back to the time before wishes were books: doubles that no index
 * forbade, copies still to be acquired, the notebook's themes among those of the books; and the columns of the
 * biographies, of which a launch that was cut short had added two out of three.
 */
const AVANT_LES_ENVIES = `
  DROP INDEX auteurs_normalise; DROP INDEX editions_isbn; DROP INDEX une_seule_seance_ouverte; DROP INDEX traces_du_theme;
  DROP INDEX livres_a_reprendre;
  ALTER TABLE editions ADD COLUMN traducteur TEXT; ALTER TABLE editions ADD COLUMN narrateur TEXT;
  ALTER TABLE etageres ADD COLUMN rendu TEXT; ALTER TABLE auteurs DROP COLUMN biographieWikipedia;
  ALTER TABLE livres DROP COLUMN exemplaireId; ALTER TABLE livres DROP COLUMN rangEnvie;
  ALTER TABLE livres DROP COLUMN motEnvie; ALTER TABLE livres DROP COLUMN gardeeLe; ALTER TABLE livres DROP COLUMN teinte;
  DROP TABLE lectures; DROP TABLE etagere_livre; DROP TABLE ecartes; DELETE FROM reglages;
  DROP TABLE carnet_theme;
  CREATE TABLE carnet_theme (
    carnetId TEXT NOT NULL REFERENCES carnet(id) ON DELETE CASCADE, themeId TEXT NOT NULL REFERENCES themes(id),
    ordre INTEGER, PRIMARY KEY (carnetId, themeId)
  );
  INSERT INTO livres (id, titre, etatLecture) VALUES
    ('B1', 'Un', 'Lu'), ('B2', 'Deux', 'À lire'), ('B3', 'Cœur', 'À lire'), ('B4', 'Quatre', 'À lire');
  INSERT INTO auteurs (id, nomAffichage, prenom, nom, pays) VALUES
    ('A1', 'Luc Petit', 'Luc', 'Petit', 'France'), ('A2', 'Luc  Petit', 'Luc', 'Petit', NULL);
  INSERT INTO livre_auteur VALUES ('B1', 'A1', 'Auteur', 1), ('B1', 'A2', 'Traducteur', 2), ('B3', 'A2', 'Auteur', 1);
  INSERT INTO editions (id, livreId, isbn, possession, traducteur) VALUES
    ('E1', 'B1', '9782000000028', 'Possédé', 'Ana Sol & Luc Petit'), ('E2', 'B2', '9782000000028', 'Possédé', ''),
    ('E3', 'B3', '9782000000035', 'À acquérir', ''), ('E4', 'B4', '9782000000042', 'À acquérir', '');
  INSERT INTO themes VALUES ('T1', 'Mer', 'mer'), ('T2', 'Exil', 'exil');
  INSERT INTO livre_theme VALUES ('B1', 'T1', 1);
  INSERT INTO carnet (id, livreId, type, texte, dateCreation, retranscriptionEtat) VALUES
    ('C1', 'B4', 'note', 'à moi', '2025-01-01T10:00:00.000Z', 'enCours');
  INSERT INTO carnet_theme VALUES ('C1', 'T1', 1), ('C1', 'T2', 2);
  INSERT INTO seances (id, livreId, debut) VALUES ('S1', 'B1', '2025-01-01'), ('S2', 'B1', '2025-02-01');
  INSERT INTO etageres (id, nom, rang, creeeLe, rendu) VALUES ('T-1', 'Ici', 1, '2025-01-01', 'rustique');
`;

/**
 * First arguments of console.log and console.warn since the latest launch. It has no value until
 * the first launch sets it, so nothing may log before that.
 */
let lignes: string[];
/**
 * Calls of DISQUE.noter since the latest launch; zero after a launch proves that it only read.
 */
let ecritures: number;
/**
 * Months count from zero, so this is 14 September 2026, 10:00 UTC. It moves on a minute per launch
 * and is not put back between tests; the wish dated 2026-09-14 below needs the clock to stay
 * within that day.
 */
let heure = Date.UTC(2026, 8, 14, 10);

/** A phone that never had the app, or has this file. */
function oublierTout(fichier?: Uint8Array): void {
  // Handles are closed before the maps are emptied, since clearing alone would only forget them.
  for (const base of DISQUE.ouvertes.values()) base.close();
  DISQUE.ouvertes.clear();
  DISQUE.bases.clear();
  if (fichier) DISQUE.bases.set(FICHIER_DE_LA_BASE, enMorceaux(fichier));
}

beforeEach(() => {
  oublierTout();
  // Only Date is faked: real timers and promises are still needed by the awaited imports.
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.spyOn(console, 'log').mockImplementation((ligne) => lignes.push(ligne));
  vi.spyOn(console, 'warn').mockImplementation((ligne) => lignes.push(ligne));
  // The spy stands in for the real method and merely counts; the test that kills launches later
  // swaps in a version that throws.
  vi.spyOn(DISQUE, 'noter').mockImplementation(() => {
    ecritures += 1;
  });
});

afterEach(() => {
  // Puts the real console and disk methods back, so that the next beforeEach spies on the
  // originals.
  vi.restoreAllMocks();
  vi.useRealTimers();
});

/** Plays a launch of the app on the file that the one before left. */
async function lancer(): Promise<Base> {
  // Reset before the import, because the work to be observed happens while './base' is being
  // evaluated.
  lignes = [];
  ecritures = 0;
  heure += 60_000;
  vi.setSystemTime(heure);
  // Without this the import would hand back the module already evaluated, and no launch would take
  // place.
  vi.resetModules();
  return (await import('./base')).base;
}

/**
 * Runs SQL on the file without a launch: only the sqlite module is loaded, so no migration touches
 * the file before or after. The handle is closed at the end, leaving the file to the next launch.
 */
async function avec(sql: string): Promise<void> {
  vi.resetModules();
  const { ouvrirLaBase } = await import('../../phone/data/sqlite');
  const base = ouvrirLaBase(FICHIER_DE_LA_BASE);
  base.executer(sql);
  base.fermer();
}

/**
 * Starts from an empty disk and no launch, so the tables this form lacks are really absent. Its
 * SQL ends on user_version 2, without which the launch would throw the books away instead of
 * migrating them.
 */
async function laPremiereForme(): Promise<void> {
  oublierTout();
  await avec(PREMIERE_FORME);
}

/**
 * Goes the other way round: a launch makes a present-day file, then the SQL strips it back. The
 * launch must come first, as the SQL drops indexes, columns and tables that only it creates.
 */
async function avantLesEnvies(): Promise<void> {
  oublierTout();
  await lancer();
  await avec(AVANT_LES_ENVIES);
}

/**
 * Gives each table its columns as text, for instance 'id TEXT 1  1' for a required primary key,
 * where the missing default leaves a double space. Columns are sorted because ALTER TABLE appends
 * them, so a migrated table may hold them in another order than a new one. Foreign keys and
 * indexes are not part of the comparison.
 */
const formeDe = (base: Base) =>
  Object.fromEntries(
    base
      .toutes<{ name: string }>("SELECT name FROM sqlite_master WHERE type = 'table' ORDER BY name")
      .map(({ name }) => [
        name,
        base
          .toutes<{ name: string; type: string; notnull: number; dflt_value: string; pk: number }>(
            `PRAGMA table_info(${name})`,
          )
          .map((c) => [c.name, c.type, c.notnull, c.dflt_value, c.pk].join(' '))
          .sort(),
      ]),
  );

/**
 * Compares names only, not definitions. Those beginning with 'sqlite' are the ones SQLite makes by
 * itself for primary keys and UNIQUE constraints.
 */
const indexDe = (base: Base) =>
  base.toutes("SELECT name FROM sqlite_master WHERE type = 'index' AND name NOT LIKE 'sqlite%' ORDER BY name");

/**
 * Rows as arrays, in the order of the selected columns. Each column needs its own name, since two
 * alike would share one key of the row object and leave a single value.
 */
const deBase = (base: Base, sql: string) => base.toutes<Record<string, unknown>>(sql).map((l) => Object.values(l));

/**
 * Told by a launch that finds no books, so an empty library repeats them at its second start.
 */
const LIGNES_DU_VIDE = [
  'Base créée et semée : 0 livres, avec leurs thèmes et étiquettes.',
  'Éditions semées : 0 éditions pour 0 livres.',
  'Auteurs semés : 0 personnes.',
  'Liens livre-auteur semés : 0 liens pour 0 livres.',
];

test('a new file says how it was made, and the next launch only reads', async () => {
  let base = await lancer();
  // A file SQLite has just created has user_version 0, so it takes the same path as data that is
  // too old, and the first line speaks of 17 tables although none existed.
  expect(lignes.slice(0, 5)).toEqual([
    'Données v0 → v2 : 17 tables jetées, elles vont être resemées.',
    ...LIGNES_DU_VIDE,
  ]);
  // What follows brings the tables to their present form, and puts nothing off.
  expect(lignes.slice(5).filter((ligne) => !ligne.startsWith('Migration : '))).toEqual([]);
  expect(lignes).toContain('Migration : colonne lectures.precisionFin ajoutée.');
  // These two columns of the older editions must not linger: translators and narrators are rows of
  // edition_personne.
  expect(formeDe(base).editions!.join()).not.toMatch(/traducteur|narrateur/);
  expect(base.premiere('PRAGMA user_version')).toEqual({ user_version: 2 });

  base = await lancer();
  expect(lignes).toEqual(LIGNES_DU_VIDE);
  expect(ecritures).toBe(0);
  // SQLite keeps this setting per connection and not in the file, so a launch that changes nothing
  // else still has to switch it on.
  expect(base.premiere('PRAGMA foreign_keys')).toEqual({ foreign_keys: 1 });
});

test('a file of the first form keeps its books, and ends like a new one', async () => {
  const neuve = await lancer();
  // Read now, because laPremiereForme closes this database and forgets its file.
  const [forme, index] = [formeDe(neuve), indexDe(neuve)];
  await laPremiereForme();
  let base = await lancer();
  // A step that fails is put off with a line holding 'remise au'; none may be here, or the shapes
  // below could differ for that reason.
  expect(lignes.filter((ligne) => /remise au/.test(ligne))).toEqual([]);
  expect(formeDe(base)).toEqual(forme);
  expect(indexDe(base)).toEqual(index);

  // The cut title gets its end back, the old genre becomes sousGenre under its family, and 'En
  // pause' becomes 'À reprendre'. Sort keys lose accents, the leading article and the particle:
  // 'L’Île' gives 'ile', 'Anne de Lanval' gives 'lanval anne'. The second book's authors text is
  // not a JSON list, so it has no author and is sorted under its title.
  expect(
    deBase(base, 'SELECT titre, triTitre, triAuteur, genre, sousGenre, etatLecture, exemplaireId FROM livres'),
  ).toEqual([
    [
      "Parle-leur de batailles, de rois et d'éléphants",
      "parle-leur de batailles, de rois et d'elephants",
      'lanval anne',
      'Nouvelles',
      'Épopée',
      'À reprendre',
      'E0001',
    ],
    ['L’Île', 'ile', 'ile', null, null, 'Lu', 'E0002'],
  ]);
  // The part in brackets is the transliteration, and leaves the original title.
  expect(base.premiere("SELECT titreOriginal, translitteration FROM livres WHERE id = 'B0002'")).toEqual({
    titreOriginal: 'Остров',
    translitteration: 'Ostrov',
  });
  // Status, place and borrower move from the book to its copy, and an empty status counts as
  // 'Possédé'. 'Editions du lac' finds M0007 despite accent and capital; the unknown publisher
  // gets the number after it, M0008.
  expect(deBase(base, 'SELECT possession, emplacement, tiers, editeurId FROM editions')).toEqual([
    ['Prêté', 'Salon', 'Léo', 'M0007'],
    ['Possédé', '', '', 'M0008'],
  ]);
  // 'Forêt' and 'foret' are one theme under the first spelling, and 'Mer' takes rank 2 without a
  // gap. Text that is not a list, 'la mer', becomes a single theme.
  expect(deBase(base, 'SELECT livreId, nom, ordre FROM livre_theme JOIN themes ON id = themeId')).toEqual([
    ['B0022', 'Forêt', 1],
    ['B0022', 'Mer', 2],
    ['B0002', 'la mer', 1],
  ]);
  // The narrator text is split at 'et'. The first name becomes a new person, the second finds the
  // existing row, whose nationality 'Russo-belge' has become two countries and whose 'Français /
  // Russe' two languages.
  expect(
    deBase(
      base,
      'SELECT nomAffichage, nomNormalise, languesEcriture, pays, role FROM auteurs JOIN edition_personne ON id = auteurId ORDER BY edition_personne.ordre',
    ),
  ).toEqual([
    ['Zoé Petit', 'petit zoe', '[]', null, 'Lecteur'],
    ['Anne de Lanval', 'lanval anne', '["Français","Russe"]', '["Russie","Belgique"]', 'Lecteur'],
  ]);
  // The author's name stands twice, once as author and once as narrator, while the merged theme
  // 'foret' stands once.
  expect(base.premiere("SELECT recherche FROM livres WHERE id = 'B0022'")).toEqual({
    recherche:
      'parle leur de batailles de rois et d elephants anne de lanval nouvelles epopee foret mer a relire editions du lac zoe petit anne de lanval',
  });

  base = await lancer();
  expect(lignes).toEqual([]);
  expect(ecritures).toBe(0);
});

test('doubles, copies to acquire and old themes of the notebook all find their place', async () => {
  const neuve = await lancer();
  const forme = formeDe(neuve);
  await avantLesEnvies();
  let base = await lancer();
  expect(lignes.filter((ligne) => /remise au/.test(ligne))).toEqual([]);
  expect(formeDe(base)).toEqual(forme);

  // Two persons of one name, two editions of one ISBN: both are kept.
  expect(deBase(base, 'SELECT id, nomNormalise, pays FROM auteurs ORDER BY rowid').slice(0, 2)).toEqual([
    ['A1', 'petit luc', 'France'],
    ['A2', null, null],
  ]);
  // A unique index cannot be made while E1 and E2 share this ISBN, so the launch names the double
  // and goes on without the index.
  expect(lignes).toContain('Migration : index ISBN NON posé, 1 ISBN en double : 9782000000028');
  // A copy to acquire is a former wish, unless the reader wrote about it.
  expect(lignes).toContain('Migration : 2 édition(s) « À acquérir » converties en envies.');
  // B3 had nothing written about it, so its copy E3 becomes a plain wish. The author is the
  // display name as stored, with both its spaces.
  expect(deBase(base, 'SELECT rang, titre, auteur, isbn, pourquoi, dateReperage FROM envies')).toEqual([
    [1, 'Cœur', 'Luc  Petit', '9782000000035', 'Était marqué « À acquérir » dans ma bibliothèque', '2026-09-14'],
  ]);
  // B4 carries note C1, so the book stays, with its copy E4, and becomes a wish through its state
  // and rank.
  expect(deBase(base, "SELECT id, exemplaireId, rangEnvie FROM livres WHERE etatLecture = 'envie'")).toEqual([
    ['B4', 'E4', 1],
  ]);
  // The transcription was under way when the file was left, and no launch can resume it, so it is
  // marked interrupted.
  expect(deBase(base, 'SELECT texte, editionId, retranscriptionEtat FROM carnet')).toEqual([
    ['à moi', 'E4', 'interrompue'],
  ]);
  // The notebook's themes move to a table of their own with the same identifiers, so links and
  // order hold.
  expect(
    deBase(base, 'SELECT nom, themeId FROM carnet_theme JOIN themes_carnet ON id = themeId ORDER BY ordre'),
  ).toEqual([
    ['Mer', 'T1'],
    ['Exil', 'T2'],
  ]);
  // 'Exil' was used by the notebook alone and leaves the books' themes; 'Mer' stays because B1
  // bears it.
  expect(deBase(base, 'SELECT nom FROM themes')).toEqual([['Mer']]);
  // The text 'Ana Sol & Luc Petit' holds two names, and two rows must come out, although
  // livre_auteur also lists A2 as a translator of the same book.
  expect(
    deBase(base, "SELECT auteurId, role, ordre FROM edition_personne WHERE role = 'Traducteur' ORDER BY ordre").length,
  ).toBe(2);
  // S1 and S2 were both open; only the later may stay so, as the index une_seule_seance_ouverte
  // requires.
  expect(deBase(base, 'SELECT id FROM seances WHERE fin IS NULL')).toEqual([['S2']]);
  expect(lignes).toContain('Migration : etageres.rendu retirée, univers rustique.');

  // The double ISBN is told at each start until one of the two changes.
  base = await lancer();
  expect(lignes).toEqual(['Migration : index ISBN NON posé, 1 ISBN en double : 9782000000028']);
  expect(ecritures).toBe(0);
  // With E2 emptied the double is gone: the next launch lays the index without a word, and writing
  // the ISBN back is then refused.
  base.lancer("UPDATE editions SET isbn = '' WHERE id = 'E2'");
  base = await lancer();
  expect(lignes).toEqual([]);
  expect(() => base.lancer("UPDATE editions SET isbn = '9782000000028' WHERE id = 'E2'")).toThrow(/UNIQUE/);
});

test('below data version 2 the library is thrown away, its settings and empty shelves stay', async () => {
  let base = await lancer();
  // Version 1 is set last, on a file of present form, so the version number alone decides what the
  // next launch throws away.
  base.executer(`
    INSERT INTO livres (id, titre) VALUES ('B1', 'Un'); INSERT INTO editions (id, livreId) VALUES ('E1', 'B1');
    INSERT INTO etageres (id, nom, rang, creeeLe) VALUES ('T1', 'Ici', 1, '2025-01-01');
    INSERT INTO etagere_livre VALUES ('T1', 'B1', 1); INSERT INTO reglages VALUES ('prenom', 'Ana');
    PRAGMA user_version = 1;`);
  base = await lancer();
  expect(lignes[0]).toBe('Données v1 → v2 : 17 tables jetées, elles vont être resemées.');
  expect(deBase(base, 'SELECT (SELECT count(*) FROM livres), (SELECT count(*) FROM etagere_livre)')).toEqual([[0, 0]]);
  // A join without condition, which gives a single row because one shelf and one setting of that
  // key remain.
  expect(deBase(base, "SELECT nom, valeur FROM etageres, reglages WHERE cle = 'prenom'")).toEqual([['Ici', 'Ana']]);

  // A version above 2 is left alone: only lower ones cost the library its books.
  base.executer("INSERT INTO livres (id, titre) VALUES ('B1', 'Un'); PRAGMA user_version = 3");
  base = await lancer();
  expect(deBase(base, 'SELECT titre FROM livres')).toEqual([['Un']]);
});

test('triggers of a journal that is gone go too, and no others', async () => {
  let base = await lancer();
  // The last two names are traps. In a LIKE pattern an underscore stands for any character, so
  // 'xenxlignexx' would match '_en_ligne_%', and 'mon_en_ligne_' holds the prefix, but not at its
  // start.
  base.executer(`
    CREATE TABLE _en_ligne_journal (cle TEXT);
    CREATE TRIGGER _en_ligne_ajout_livres AFTER INSERT ON livres BEGIN INSERT INTO _en_ligne_journal VALUES (new.id); END;
    CREATE TRIGGER mon_en_ligne_ AFTER INSERT ON livres BEGIN SELECT 1; END;
    CREATE TRIGGER xenxlignexx AFTER INSERT ON livres BEGIN SELECT 1; END;`);
  base = await lancer();
  // While the journal exists, all three triggers stay.
  expect(deBase(base, "SELECT count(*) FROM sqlite_master WHERE type = 'trigger'")).toEqual([[3]]);
  base.executer('DROP TABLE _en_ligne_journal');
  base = await lancer();
  expect(deBase(base, "SELECT name FROM sqlite_master WHERE type = 'trigger' ORDER BY name")).toEqual([
    ['mon_en_ligne_'],
    ['xenxlignexx'],
  ]);
  // A trigger left behind would make this insert fail on the missing table.
  base.lancer("INSERT INTO livres (id, titre) VALUES ('B1', 'Un')");
});

test('a phone without room for a new index opens its library', async () => {
  await lancer();
  // VACUUM gives back the pages freed by the dropped index, so making it again has to enlarge the
  // file.
  await avec("INSERT INTO livres (id, titre) VALUES ('B1', 'Un'); DROP INDEX auteurs_en_lettres; VACUUM");
  vi.resetModules();
  // Loaded before './base' and without a reset in between, so both share one connection and the
  // limit below applies to the migration. Calling lancer here would open another connection,
  // without the limit.
  const { base } = await import('./connection');
  // SQLite does not go below the present size, so asking for 1 freezes the file at the pages it
  // has.
  base.premiere('PRAGMA max_page_count = 1');
  expect((await import('./base')).base.premiere('SELECT titre FROM livres')).toEqual({ titre: 'Un' });
  expect(indexDe(base)).not.toContainEqual({ name: 'auteurs_en_lettres' });
});

test('rows that resist are kept, and do not close the library', async () => {
  await laPremiereForme();
  // The themes table is made by hand because the trigger needs it to exist before the launch.
  await avec(`CREATE TABLE themes (id TEXT PRIMARY KEY NOT NULL, nom TEXT NOT NULL, nomNormalise TEXT NOT NULL);
    CREATE TRIGGER refus BEFORE INSERT ON themes WHEN new.nom = 'Mer' BEGIN SELECT RAISE(ABORT, 'pas la mer'); END`);
  let base = await lancer();
  expect(lignes).toContain('Migration remise au prochain démarrage (thèmes) : pas la mer');
  // 'Forêt' comes before 'Mer' in the list, yet it is not there either: the step is undone as a
  // whole.
  expect(deBase(base, 'SELECT count(*) FROM themes')).toEqual([[0]]);
  // The old column is dropped only once its words have moved, so the next launch can try again
  // from it.
  expect(deBase(base, "SELECT themes FROM livres WHERE id = 'B0022'")).toEqual([['["Forêt", "foret", "Mer"]']]);
  base.executer('DROP TRIGGER refus');
  base = await lancer();
  // Only the postponed step is left to do: 'Forêt', 'Mer' and 'la mer' make the 3 words and 3
  // links.
  expect(lignes).toEqual(['Migration : themes → table themes : 3 mots, 3 liens, colonne jetée.']);
});

/** Identifiers hold the time and the count of their launch; the report its moment. */
const contenu = (base: Base) =>
  Object.keys(formeDe(base)).map((table) => [
    table,
    base
      .toutes(`SELECT * FROM ${table}`)
      .map((ligne) =>
        JSON.stringify(Object.entries(ligne as object).sort())
          .replace(/\b([A-Z]{1,2})-[a-z0-9]{8}-[a-z0-9]+/g, '$1')
          .replace(/T\d\d:\d\d:[\d.]+Z/g, ''),
      )
      .sort(),
  ]);

test.each([
  ['of the first form', laPremiereForme],
  ['from before the wishes', avantLesEnvies],
])(
  'a launch killed at any moment loses nothing of a file %s',
  async (_, preparerLeFichier) => {
    await preparerLeFichier();
    // A copy, since the launch on the next line rewrites the file and each round has to start from
    // the same bytes.
    const fichier = octetsDe(DISQUE.bases.get(FICHIER_DE_LA_BASE)!).slice();
    const attendu = contenu(await lancer());
    // Read after an undisturbed launch, this is the number of writes a whole migration takes;
    // contenu only reads and adds none.
    const total = ecritures;
    // Guards the loop: with few writes there would be hardly a moment to be killed at.
    expect(total).toBeGreaterThan(50);

    // With survie at 5, writes 1 to 5 pass and the sixth throws. Trying every fifth write keeps
    // the running time bearable.
    for (let survie = 0; survie < total; survie += 5) {
      vi.resetModules();
      // Handles are dropped without being closed, as a killed process would leave them.
      DISQUE.ouvertes.clear();
      DISQUE.bases.set(FICHIER_DE_LA_BASE, enMorceaux(fichier));
      // The count needs no reset here, because lancer sets it to zero before the import.
      vi.mocked(DISQUE.noter).mockImplementation(() => {
        ecritures += 1;
        if (ecritures > survie) throw new Error('tuée');
      });
      // The kill has to reach the import; a launch that caught the error and carried on would fail
      // here.
      await expect(lancer()).rejects.toThrow();
      // Lifted before the second launch, which must finish the work from whatever the killed one
      // left on the disk.
      vi.mocked(DISQUE.noter).mockImplementation(() => {});
      expect(contenu(await lancer()), `killed after ${survie} writes`).toEqual(attendu);
    }
  },
  240_000,
);

/** As an app wrote it whose keys kept œ and æ: a title then stood after the z, and "Loeb" was not "Lœb". */
const AVEC_DES_LIGATURES = `
  DROP INDEX rangement_a_reprendre; DROP INDEX noms_a_reprendre;
  CREATE INDEX cles_a_reprendre ON livres (id) WHERE triAuteur = '' OR triTitre LIKE 'des %';
  CREATE INDEX livres_par_titre ON livres (triTitre, triAuteur);
  INSERT INTO auteurs (id, nomAffichage, prenom, nom, nomNormalise, languesEcriture) VALUES
    ('A1', 'Ana Lœb', 'Ana', 'Lœb', 'lœb ana', '[]'), ('A2', 'Ana Loeb', 'Ana', 'Loeb', 'loeb ana', '[]'),
    ('A3', 'Ægir Sœur', 'Ægir', 'Sœur', 'sœur ægir', '[]'), ('A4', 'Ægir Sœur', 'Ægir', 'Sœur', NULL, '[]');
  INSERT INTO livres (id, titre, triTitre, triAuteur, dateAjout, provenance, impression, teinte, exemplaireId) VALUES
    ('B1', 'Œdipe roi', 'œdipe roi', 'sœur ægir', '2025', '', '', '', 'E1'), ('B2', 'Zadig', 'zadig', 'zadig', '2025', '', '', '', 'E2'),
    ('B3', 'L’Œuvre', 'œuvre', 'œuvre', '2025', '', '', '', 'E3');
  INSERT INTO livre_auteur VALUES ('B1', 'A3', 'Auteur', 1);
`;

test('keys that kept œ and æ are made anew, unless somebody else has the new one', async () => {
  // Taken before the SQL swaps two indexes for older ones, to check that the next launch lays the
  // former again and removes the latter.
  const index = indexDe(await lancer());
  await avec(AVEC_DES_LIGATURES);
  let base = await lancer();
  // Spelled with 'oe', both titles come before 'zadig'; with 'œ' they would sort after it.
  expect(deBase(base, 'SELECT titre, triAuteur FROM livres ORDER BY triTitre')).toEqual([
    ['Œdipe roi', 'soeur aegir'],
    ['L’Œuvre', 'oeuvre'],
    ['Zadig', 'zadig'],
  ]);
  // A1 would become 'loeb ana', which A2 holds, so it keeps its old key. A3 gets its new one, and
  // A4, of the same name, stays without a key.
  const cles = [['lœb ana'], ['loeb ana'], ['soeur aegir'], [null]];
  expect(deBase(base, 'SELECT nomNormalise FROM auteurs ORDER BY id')).toEqual(cles);
  expect(indexDe(base)).toEqual(index);

  base = await lancer();
  // A key that cannot be changed must not cause a write at every start.
  expect(ecritures).toBe(0);
  // Once A2 is gone the name is free, and the next launch gives it to A1.
  base.lancer("DELETE FROM auteurs WHERE id = 'A2'");
  base = await lancer();
  expect(deBase(base, "SELECT nomNormalise FROM auteurs WHERE id = 'A1'")).toEqual([['loeb ana']]);
});

test('once, all books get a card and sort keys as they are made today', async () => {
  // Any other value in 'fichesRefaites' than the one the launch expects makes it redo all cards,
  // here over keys written in older manners.
  (await lancer()).executer(`
    UPDATE reglages SET valeur = 'volumes dans leur ordre' WHERE cle = 'fichesRefaites';
    INSERT INTO auteurs (id, nomAffichage, prenom, nom) VALUES ('A1', 'Jo Nesbø', 'Jo', 'Nesbø'), ('A2', 'J. R. R. Tolkien', 'J.', 'R. R. Tolkien');
    INSERT INTO livres (id, titre, recherche, triTitre, triAuteur) VALUES ('B1', 'Le Sauveur', 'le sauveur jo nesb', 'sauveur', 'nesbø jo'),
      ('B2', 'Le portrait d’un anneau', 'le portrait d un anneau j r r tolkien', 'portrait d’un anneau', 'r. r. tolkien j.'),
      ('B3', 'Naruto. 7', 'naruto 7', 'naruto. 7', 'naruto. 7'),
      ('B4', 'Aniel (Thorgal, tome 36)', 'aniel thorgal tome 36', 'aniel (thorgal, tome 036)', 'aniel (thorgal, tome 036)');
    INSERT INTO livre_auteur VALUES ('B1', 'A1', 'Auteur', 1), ('B2', 'A2', 'Auteur', 1)`);
  const base = await lancer();
  // 'ø' becomes 'o', and the initials are joined as 'jrr' in both card and key. Volume numbers are
  // padded to three digits, since as text '10' would sort before '7' but '007' sorts before '010'.
  expect(deBase(base, 'SELECT recherche, triTitre, triAuteur FROM livres ORDER BY id')).toEqual([
    ['le sauveur jo nesbo', 'sauveur', 'nesbo jo'],
    ['le portrait d un anneau j r r tolkien jrr', "portrait d'un anneau", 'tolkien jrr'],
    ['naruto 7', 'naruto 007', 'naruto 007'],
    ['aniel thorgal tome 36', 'aniel (thorgal 036', 'aniel (thorgal 036'],
  ]);
  // The launch has noted that the cards are redone, so this one leaves them alone.
  await lancer();
  expect(ecritures).toBe(0);
});

test('end dates become readings as their table is born, and never after', async () => {
  // A finished book that has an end date and no row in lectures.
  const lu = (id: string) =>
    `INSERT INTO livres (id, titre, etatLecture, dateFin) VALUES ('${id}', 'Un', 'Lu', '2025-01-01')`;
  // Without its table, the next launch has to create lectures, and fills it from the end dates it
  // finds: B1 alone at that moment.
  (await lancer()).executer(`${lu('B1')}; DROP TABLE lectures`);
  // B2 is added after that launch, when the table exists, so the launch below must not draw a
  // reading from it.
  (await lancer()).executer(lu('B2'));
  expect((await lancer()).toutes('SELECT livreId, precisionFin FROM lectures')).toEqual([
    { livreId: 'B1', precisionFin: 'jour' },
  ]);
});
