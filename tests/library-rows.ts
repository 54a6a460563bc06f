import { base } from '../src/store/database/base';

function tables(): string[] {
  return base
    .toutes<{ name: string }>("SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite%'")
    .map(({ name }) => name);
}

/** Every row of the library exactly as stored, whatever the order in which the file holds them. */
export function toutesLesLignes(): Record<string, string[]> {
  const lignes = (table: string) => base.toutes(`SELECT * FROM ${table}`).map((ligne) => JSON.stringify(ligne));
  return Object.fromEntries(tables().map((table) => [table, lignes(table).sort()]));
}

export function viderLaBibliotheque(): void {
  base.executer('PRAGMA foreign_keys = OFF');
  for (const table of tables()) base.lancer(`DELETE FROM ${table}`);
  base.executer('PRAGMA foreign_keys = ON');
}
