/*
 * Opens the relay's SQLite database, applies its settings and tables, and wraps the connection in
 * a small synchronous interface. Each query goes through a cache of prepared statements keyed by
 * SQL text, so values travel as parameters and repeated statements are compiled once. Transactions
 * run on that same connection: queries made inside the callback belong to it without being handed
 * anything.
 */
import Database from 'libsql';

type Valeur = string | number | null;

export interface Base {
  /** Answers the number of rows changed. */
  lancer(sql: string, ...valeurs: Valeur[]): number;
  /**
   * `Ligne` is the caller's word for the shape of a row: nothing checks it against the columns
   * when the query runs.
   */
  toutes<Ligne>(sql: string, ...valeurs: Valeur[]): Ligne[];
  premiere<Ligne>(sql: string, ...valeurs: Valeur[]): Ligne | undefined;
  /**
   * Commits when `faire` returns and rolls back when it throws. `faire` must be synchronous: a
   * promise would be returned at once, and the commit would come before the work behind its first
   * `await`.
   */
  transaction<T>(faire: () => T): T;
  /** Empties the write-ahead log, where deleted rows can still be read. */
  viderLeJournal(): void;
  fermer(): void;
}

/** A commit waits for the disk, since a phone forgets what was acknowledged; what is deleted is overwritten. */
const REGLAGES = `
  PRAGMA journal_mode = WAL;
  PRAGMA synchronous = FULL;
  PRAGMA secure_delete = ON;
  PRAGMA foreign_keys = ON;
  PRAGMA temp_store = FILE;
  PRAGMA busy_timeout = 5000;
`;

/**
 * Run at each opening, and `IF NOT EXISTS` leaves a table that is already there as it is: a column
 * added here doesn't reach an existing database. Column order matters too, since the backup
 * inserts into `lignes_en_attente` without naming columns and copies its rows into `lignes` with
 * `SELECT *`.
 */
const SCHEMA = `
  CREATE TABLE IF NOT EXISTS comptes (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    adresse TEXT NOT NULL UNIQUE,
    -- The phone that writes the backup.
    telephone TEXT,
    -- The finished copy. Its revision rises each time that its rows change.
    format INTEGER,
    versionDesDonnees INTEGER,
    derniere TEXT NOT NULL DEFAULT '',
    revision INTEGER NOT NULL DEFAULT 0,
    octetsDesLignes INTEGER NOT NULL DEFAULT 0,
    -- Set from the start of a whole new copy to its end.
    nouveauFormat INTEGER,
    nouvelleVersionDesDonnees INTEGER,
    octetsEnAttente INTEGER NOT NULL DEFAULT 0
  );
  CREATE TABLE IF NOT EXISTS codes (
    adresse TEXT PRIMARY KEY,
    sel TEXT NOT NULL,
    empreinte TEXT NOT NULL,
    envoyeLe INTEGER NOT NULL,
    essais INTEGER NOT NULL DEFAULT 0
  );
  CREATE TABLE IF NOT EXISTS sessions (
    empreinte TEXT PRIMARY KEY,
    compte INTEGER NOT NULL REFERENCES comptes ON DELETE CASCADE,
    vueLe INTEGER NOT NULL,
    -- Set in the one session that writes the backup.
    telephone TEXT,
    -- The revision of the copy that this session began to read.
    revisionLue INTEGER
  );
  -- Found unused for too long, and when. The clock may have been wrong for a moment: they wait for a second look.
  CREATE TABLE IF NOT EXISTS sessions_sans_usage (
    session TEXT PRIMARY KEY REFERENCES sessions ON DELETE CASCADE,
    le INTEGER NOT NULL
  );
  CREATE INDEX IF NOT EXISTS sessions_du_compte ON sessions (compte);
  -- The number that the phone gave to the last write that was taken from this session.
  CREATE TABLE IF NOT EXISTS rangs (
    session TEXT PRIMARY KEY REFERENCES sessions ON DELETE CASCADE,
    rang INTEGER NOT NULL
  );
  -- Those that ended because another phone began to write: theirs is told so.
  CREATE TABLE IF NOT EXISTS sessions_relevees (
    empreinte TEXT PRIMARY KEY,
    compte INTEGER NOT NULL REFERENCES comptes ON DELETE CASCADE,
    le INTEGER NOT NULL
  );
  CREATE TABLE IF NOT EXISTS lignes (
    compte INTEGER NOT NULL REFERENCES comptes ON DELETE CASCADE,
    t TEXT NOT NULL,
    cle TEXT NOT NULL,
    contenu TEXT NOT NULL,
    PRIMARY KEY (compte, t, cle)
  );
  -- Acknowledged, and not yet part of the finished copy. No content: the row is to be deleted.
  CREATE TABLE IF NOT EXISTS lignes_en_attente (
    compte INTEGER NOT NULL REFERENCES comptes ON DELETE CASCADE,
    t TEXT NOT NULL,
    cle TEXT NOT NULL,
    contenu TEXT,
    PRIMARY KEY (compte, t, cle)
  );
  CREATE TABLE IF NOT EXISTS fichiers (
    compte INTEGER NOT NULL REFERENCES comptes ON DELETE CASCADE,
    nom TEXT NOT NULL,
    -- Its name on the disk, drawn at random: no name that a phone sends becomes a path.
    objet TEXT NOT NULL UNIQUE,
    octets INTEGER NOT NULL,
    PRIMARY KEY (compte, nom)
  );
  CREATE TABLE IF NOT EXISTS demandes_a_l_ia (
    compte INTEGER NOT NULL REFERENCES comptes ON DELETE CASCADE,
    plafond TEXT NOT NULL,
    jour TEXT NOT NULL,
    nombre INTEGER NOT NULL,
    PRIMARY KEY (compte, plafond)
  );
`;

export function ouvrirLaBase(fichier: string): Base {
  const connexion = new Database(fichier);
  // The settings come at each opening because SQLite keeps some of them, such as `foreign_keys`,
  // for the connection only; without that one the cascades would not run.
  connexion.exec(REGLAGES + SCHEMA);

  // Entries stay until their statement fails, so SQL text should come in few variants. The
  // backup's inserts keep to this: 85 rows make two statements of 40 and one of 5.
  const preparees = new Map<string, Database.Statement>();
  function preparee(sql: string): Database.Statement {
    const requete = preparees.get(sql) ?? connexion.prepare(sql);
    preparees.set(sql, requete);
    return requete;
  }

  /** A statement that failed isn't reset by the driver, and would fail again: it is prepared anew. */
  function executer<T>(sql: string, faire: (requete: Database.Statement) => T): T {
    try {
      return faire(preparee(sql));
    } catch (erreur) {
      preparees.delete(sql);
      throw erreur;
    }
  }

  const toutes = <Ligne>(sql: string, ...valeurs: Valeur[]) =>
    executer(sql, (requete) => requete.all(valeurs) as Ligne[]);

  return {
    lancer: (sql, ...valeurs) => executer(sql, (requete) => requete.run(valeurs).changes),
    toutes,
    // Fetches all matching rows before keeping the first, so a query that may match many needs its
    // own `LIMIT 1`. No match gives `undefined`.
    premiere: <Ligne>(sql: string, ...valeurs: Valeur[]) => toutes<Ligne>(sql, ...valeurs)[0],
    transaction(faire) {
      // `IMMEDIATE` takes the write lock at the start, so that waiting for another writer happens
      // here and not after reads that the writes rely on. Transactions don't nest: a second
      // `BEGIN` throws, and the outer one rolls back unless its callback catches that.
      connexion.exec('BEGIN IMMEDIATE');
      try {
        const resultat = faire();
        // Inside the `try`, so that a commit that fails is rolled back as well and doesn't leave
        // the shared connection in an open transaction.
        connexion.exec('COMMIT');
        return resultat;
      } catch (erreur) {
        // On a full disk SQLite has rolled back by itself.
        if (connexion.inTransaction) connexion.exec('ROLLBACK');
        throw erreur;
      }
    },
    viderLeJournal: () => void connexion.exec('PRAGMA wal_checkpoint(TRUNCATE)'),
    fermer: () => connexion.close(),
  };
}
