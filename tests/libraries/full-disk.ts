/** A `retouche` after which these tables take no more change. */
export function disquePlein(...tables: string[]): string {
  const refuser = (table: string, geste: string) =>
    `CREATE TRIGGER plein_${table}_${geste} BEFORE ${geste} ON ${table}
     BEGIN SELECT RAISE(ABORT, 'database or disk is full'); END;`;
  return tables.flatMap((table) => ['INSERT', 'UPDATE', 'DELETE'].map((geste) => refuser(table, geste))).join('\n');
}
