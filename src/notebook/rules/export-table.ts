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

export function ecrireLeTableur(rangees: readonly (readonly Case[])[]): string {
  const lignes = rangees.map((cases) => `${cases.map(caseDuTableur).join(SEPARATEUR_DU_TABLEUR)}\r\n`);
  return MARQUE_DU_TABLEUR + lignes.join('');
}
