/**
 * What an engine takes in place of each value: nothing is null, and SQLite knows no booleans. Half of an emoji, which
 * a text cut too short ends with, would not come back as the text that was written, and a null sign would hide all
 * that follows it.
 */
export function valeursSQL(valeurs: readonly unknown[]): (string | number | null | Uint8Array)[] {
  const liste = valeurs.length === 1 && Array.isArray(valeurs[0]) ? valeurs[0] : valeurs;
  return liste.map((valeur) => {
    if (typeof valeur === 'string') return A_REGARDER.test(valeur) ? valeur.replace(PERDUS, '\ufffd') : valeur;
    return typeof valeur === 'boolean' ? Number(valeur) : (valeur ?? null);
  });
}

const PERDUS = /[\0\ud800-\udfff]/gu;
/** The same signs, and whole emoji. This is asked of every text that goes to the database. */
const A_REGARDER = /[\0\ud800-\udfff]/;

/** After any other statement the engine still tells the count of the one before. */
export function changeDesLignes(sql: string): boolean {
  return /^\s*(insert|update|delete|replace|with)\b/i.test(sql);
}

/** The shortest way to a record: this runs for every row that the app reads. */
export function enregistrement(colonnes: readonly string[], valeurs: readonly unknown[]): Record<string, unknown> {
  const ligne: Record<string, unknown> = {};
  for (let i = 0; i < colonnes.length; i += 1) {
    const valeur = valeurs[i];
    ligne[colonnes[i]!] = typeof valeur === 'object' && valeur !== null ? texteDesOctets(valeur) : valeur;
  }
  return ligne;
}

/** The app writes no bytes. Where a damaged file or another program left some, every screen expects a text. */
function texteDesOctets(octets: object): string {
  return new TextDecoder().decode(octets as Uint8Array);
}

/** Enough for every fixed statement of the app; searches write theirs anew each time. */
const REQUETES_GARDEES = 300;

/** Preparing costs more than running: the statements last used stay ready. */
export function requetesGardees<Requete>(preparer: (sql: string) => Requete, liberer: (requete: Requete) => void) {
  const gardees = new Map<string, Requete>();

  function rendre(sql: string): void {
    const requete = gardees.get(sql);
    gardees.delete(sql);
    if (requete !== undefined) liberer(requete);
  }

  return {
    pour(sql: string): Requete {
      const requete = gardees.get(sql) ?? preparer(sql);
      gardees.delete(sql);
      gardees.set(sql, requete);
      if (gardees.size > REQUETES_GARDEES) rendre(gardees.keys().next().value!);
      return requete;
    },
    liberer: rendre,
    toutLiberer: () => [...gardees.keys()].forEach(rendre),
  };
}

/**
 * Transactions that may stand inside one another. SQLite knows only one at a time:
 * the inner ones are savepoints, so that a failure caught outside of them leaves the rest of the work standing.
 */
export function transactionsEmboitees(executer: (script: string) => void): <T>(faire: () => T) => T {
  let profondeur = 0;

  function annuler(point: string): void {
    try {
      executer(point ? `ROLLBACK TO ${point}; RELEASE ${point}` : 'ROLLBACK');
    } catch {
      // A full disk or a trigger has already undone the whole transaction.
    }
  }

  return (faire) => {
    const point = profondeur > 0 ? `interieure_${profondeur}` : '';
    executer(point ? `SAVEPOINT ${point}` : 'BEGIN');
    profondeur += 1;
    try {
      const resultat = faire();
      executer(point ? `RELEASE ${point}` : 'COMMIT');
      return resultat;
    } catch (erreur) {
      annuler(point);
      throw erreur;
    } finally {
      profondeur -= 1;
    }
  };
}
