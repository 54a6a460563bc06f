/** Between the cells of every exported table: French spreadsheets expect it. */
export const SEPARATEUR_DU_TABLEUR = ';';

/** Begins every exported table, so that a spreadsheet reads its accents. */
export const MARQUE_DU_TABLEUR = '\uFEFF';

type Case = string | number | null | undefined;

/**
 * A spreadsheet runs a text that begins with one of these signs, unless an apostrophe stands before it. A text that
 * already has such an apostrophe gets one more, so that taking one off always gives the text back.
 */
const FORMULE = /^'*[=+\-@\t\r]/;

export function caseDuTableur(valeur: Case): string {
  const texte = typeof valeur === 'string' && FORMULE.test(valeur) ? `'${valeur}` : String(valeur ?? '');
  return /[";\r\n]/.test(texte) ? `"${texte.replaceAll('"', '""')}"` : texte;
}

/** What a cell said before it was kept from running as a formula. */
export function caseRelue(lue: string): string {
  return lue.startsWith("'") && FORMULE.test(lue) ? lue.slice(1) : lue;
}

/** What stands in each column of a row, by the column's heading. */
export type CasesDuTableur<Colonne extends string, Rangee> = Readonly<Record<Colonne, (rangee: Rangee) => Case>>;

const ligneDuTableur = (cases: readonly Case[]) => `${cases.map(caseDuTableur).join(SEPARATEUR_DU_TABLEUR)}\r\n`;

/** Row after row, for a large table takes long. */
export function* ecrireLeTableur<Colonne extends string, Rangee>(
  colonnes: readonly Colonne[],
  cases: CasesDuTableur<Colonne, Rangee>,
  rangees: readonly Rangee[],
): Generator<string> {
  yield MARQUE_DU_TABLEUR + ligneDuTableur(colonnes);
  for (const rangee of rangees) yield ligneDuTableur(colonnes.map((colonne) => cases[colonne](rangee)));
}
