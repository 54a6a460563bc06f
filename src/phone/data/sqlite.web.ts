import type { SqlValue } from 'sql.js';
import { DISQUE } from './memory-disk';
import { type FichierEnMorceaux, fichierNeuf, mettreAJour, ouvrirSur } from './pieced-file';
import { changeDesLignes, enregistrement, requetesGardees, transactionsEmboitees, valeursSQL } from './sql';
import type { Base } from './sqlite';

interface Connexion {
  base: Base;
  /** How many times it was opened and not yet closed: the engine has one connection a file, which all share. */
  emprunts: number;
  ecrite: () => boolean;
}

const connexions = new Map<string, Connexion>();

export function ouvrirLaBase(nom: string): Base {
  const connexion = connexions.get(nom) ?? connecter(nom);
  connexions.set(nom, connexion);
  connexion.emprunts += 1;
  return {
    ...connexion.base,
    fermer() {
      connexion.emprunts -= 1;
      // What was only read stays open for the next one who asks: opening a library reads the form of all its tables.
      if (connexion.emprunts === 0 && connexion.ecrite()) connexion.base.fermer();
    },
  };
}

function connecter(nom: string): Connexion {
  // Left open by a launch that ended without a word, as a killed app does.
  if (DISQUE.ouvertes.has(nom)) ranger(nom);
  if (!DISQUE.moteur) throw new Error('SQLite is not loaded yet.');
  const fichier = DISQUE.bases.get(nom) ?? fichierNeuf(DISQUE.moteur);
  const db = ouvrirSur(DISQUE.moteur, fichier);
  DISQUE.bases.set(nom, fichier);
  DISQUE.ouvertes.set(nom, db);
  const requetes = requetesGardees(
    (sql) => db.prepare(sql),
    (requete) => requete.free(),
  );
  let ecrite = false;
  const noter = () => {
    ecrite = true;
    DISQUE.noter('bases', nom);
  };

  function lire<T>(sql: string, valeurs: readonly unknown[], auPlus: number): T[] {
    const requete = requetes.pour(sql);
    if (rendEtChange(sql)) noter();
    try {
      requete.bind(valeursDuMoteur(valeurs));
      const lignes: T[] = [];
      let colonnes: string[] | null = null;
      while (lignes.length < auPlus && requete.step()) {
        colonnes ??= requete.getColumnNames();
        lignes.push(enregistrement(colonnes, requete.get()) as T);
      }
      return lignes;
    } finally {
      requete.reset();
    }
  }

  const base: Base = {
    executer(script) {
      noter();
      db.run(script);
    },
    lancer(sql, ...valeurs) {
      noter();
      const requete = requetes.pour(sql);
      try {
        requete.bind(valeursDuMoteur(valeurs));
        while (requete.step());
        return changeDesLignes(sql) ? db.getRowsModified() : 0;
      } finally {
        requete.reset();
      }
    },
    premiere: <T>(sql: string, ...valeurs: unknown[]) => lire<T>(sql, valeurs, 1)[0] ?? null,
    toutes: <T>(sql: string, ...valeurs: unknown[]) => lire<T>(sql, valeurs, Number.POSITIVE_INFINITY),
    transaction: transactionsEmboitees((script) => db.run(script)),
    fermer() {
      connexions.delete(nom);
      ranger(nom);
    },
  };
  return { base, emprunts: 0, ecrite: () => ecrite };
}

/**
 * A phone keeps whole numbers whole, whatever their size. This engine takes those beyond 32 bits for fractions, and
 * would write an instant as "1773136800000.0". Their digits become what the column holds, a number or a text; beside
 * anything but a column they stay a text.
 */
function valeursDuMoteur(valeurs: readonly unknown[]): SqlValue[] {
  return valeursSQL(valeurs).map((valeur) =>
    Number.isSafeInteger(valeur) && Math.abs(valeur as number) >= 2 ** 31 ? String(valeur) : valeur,
  );
}

/** Closes the file and keeps what was committed. */
function ranger(nom: string): void {
  const db = DISQUE.ouvertes.get(nom);
  if (!db) return;
  try {
    db.run('ROLLBACK');
  } catch {
    // No transaction was open.
  }
  fichierDeLaBase(nom);
  DISQUE.ouvertes.delete(nom);
  db.close();
}

/** Brings the file to what it would hold if the app ended now; throws inside a transaction. */
export function fichierDeLaBase(nom: string): FichierEnMorceaux {
  const db = DISQUE.ouvertes.get(nom);
  if (db) DISQUE.bases.set(nom, mettreAJour(db, DISQUE.bases.get(nom)!));
  return DISQUE.bases.get(nom)!;
}

/** A statement that writes and gives rows all the same. */
function rendEtChange(sql: string): boolean {
  return changeDesLignes(sql) && /\breturning\b/i.test(sql);
}
