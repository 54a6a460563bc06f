import type { Base } from '../../phone/data/sqlite';
import { messageDe } from '../rules/texts';

/** A damaged file, or another program, may leave bytes where a text belongs: SQLite reads them, but not into JSON. */
const REFUS_DU_JSON = 'JSON cannot hold BLOB values';

/** Writes such bytes back as the text that is read of them, wherever they are. Answers how many it could. */
function reecrireLesOctetsEnTextes(base: Base): number {
  const colonnes = base.toutes<{ table: string; colonne: string }>(
    `SELECT printf('"%w"', t.name) AS "table", printf('"%w"', c.name) AS colonne
     FROM sqlite_master t, pragma_table_info(t.name) c WHERE t.type = 'table'`,
  );
  let reecrits = 0;
  base.transaction(() => {
    for (const { table, colonne } of colonnes) {
      const abimes = base.toutes<{ ligne: number; texte: string }>(
        `SELECT rowid AS ligne, ${colonne} AS texte FROM ${table} WHERE typeof(${colonne}) = 'blob'`,
      );
      for (const { ligne, texte } of abimes) {
        try {
          reecrits += base.lancer(`UPDATE ${table} SET ${colonne} = ? WHERE rowid = ?`, texte, ligne);
        } catch {
          // Another row has this text already, where each must have its own; or refers to this one by these bytes.
        }
      }
    }
  });
  return reecrits;
}

/** The same connection, on which a damaged text closes no page: the query that meets it has it mended, and runs again. */
export function quiRepareLesTextes(base: Base): Base {
  function demander<T>(requete: () => T): T {
    try {
      return requete();
    } catch (erreur) {
      if (!messageDe(erreur).includes(REFUS_DU_JSON) || reecrireLesOctetsEnTextes(base) === 0) throw erreur;
      return requete();
    }
  }
  return {
    ...base,
    lancer: (sql, ...valeurs) => demander(() => base.lancer(sql, ...valeurs)),
    premiere: (sql, ...valeurs) => demander(() => base.premiere(sql, ...valeurs)),
    toutes: (sql, ...valeurs) => demander(() => base.toutes(sql, ...valeurs)),
  };
}
