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

/** The tables whose rows go with a row of this one: their own references say so. */
export function tablesQuiPartentAvec(table: string): string[] {
  const siennes = tables().filter((autre) =>
    base
      .toutes<{ table: string; on_delete: string }>(`PRAGMA foreign_key_list(${autre})`)
      .some((renvoi) => renvoi.table === table && renvoi.on_delete !== 'SET NULL'),
  );
  return [...new Set([...siennes, ...siennes.flatMap(tablesQuiPartentAvec)])];
}

export function viderLaBibliotheque(): void {
  base.executer('PRAGMA foreign_keys = OFF');
  for (const table of tables()) base.lancer(`DELETE FROM ${table}`);
  base.executer('PRAGMA foreign_keys = ON');
}
