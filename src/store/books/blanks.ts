import { base } from '../database/base';
import { changerLaLigne } from '../database/row-writing';
import { net } from '../rules/texts';

/** Only what is empty is filled, but for the fields named in `dits`. */
export function remplirLesBlancs(
  table: 'livres' | 'editions',
  id: string,
  faits: object,
  dits: readonly string[] = [],
): void {
  const avant = base.premiere<Record<string, unknown>>(`SELECT * FROM ${table} WHERE id = ?`, id);
  const nouveaux = Object.entries(faits).filter(
    ([champ, valeur]) => net(valeur) !== '' && (dits.includes(champ) || net(avant?.[champ]) === ''),
  );
  changerLaLigne(table, id, Object.fromEntries(nouveaux));
}
