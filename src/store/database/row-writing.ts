import { valeursSQL } from '../../phone/data/sql';
import type { Refus } from '../rules/records';
import { messageDe } from '../rules/texts';
import { base } from './connection';

// Tables and columns go into the SQL unchanged: names of the code, or of rows that this library gave.

/** `siLibre`: a row whose key is taken is left out. */
export function insererLaLigne(table: string, ligne: object, { siLibre = false } = {}): void {
  const colonnes = Object.keys(ligne);
  base.lancer(
    `INSERT ${siLibre ? 'OR IGNORE ' : ''}INTO ${table} (${colonnes.join(', ')})
     VALUES (${colonnes.map(() => '?').join(', ')})`,
    Object.values(ligne),
  );
}

/** Rows of one form, by one statement: an imported list brings thousands. */
export function insererLesLignes(table: string, lignes: readonly object[], { siLibre = false } = {}): void {
  if (lignes.length === 0) return;
  const colonnes = Object.keys(lignes[0]!);
  base.lancer(
    `INSERT ${siLibre ? 'OR IGNORE ' : ''}INTO ${table} (${colonnes.join(', ')})
     SELECT ${colonnes.map((_, rang) => `value ->> ${rang}`).join(', ')} FROM json_each(?)`,
    JSON.stringify(lignes.map((ligne) => valeursSQL(Object.values(ligne)))),
  );
}

export function changerLaLigne(table: string, id: string, champs: object): void {
  const colonnes = Object.keys(champs);
  if (colonnes.length === 0) return;
  base.lancer(`UPDATE ${table} SET ${colonnes.map((colonne) => `${colonne} = ?`).join(', ')} WHERE id = ?`, [
    ...Object.values(champs),
    id,
  ]);
}

/** The fields of the list that the changes define: one that is left out keeps its value, null and empty texts replace it. */
export function champsDefinis<T extends object, C extends keyof T>(champs: readonly C[], changements: T) {
  const definis = champs.filter((champ) => changements[champ] !== undefined);
  return Object.fromEntries(definis.map((champ) => [champ, changements[champ]])) as {
    [champ in C]?: Exclude<T[champ], undefined>;
  };
}

/** The engine's refusal as an answer: its transaction has left nothing written. */
export function echecDEcriture(erreur: unknown): Refus {
  return { ok: false, raison: 'ecriture', message: messageDe(erreur) };
}

/** The same for a name, which only one row may bear. */
export function echecDuNom(erreur: unknown): Refus {
  const echec = echecDEcriture(erreur);
  return echec.message?.includes('UNIQUE') ? { ok: false, raison: 'nom-deja-pris' } : echec;
}
