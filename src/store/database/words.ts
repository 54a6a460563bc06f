import { cleDeMaison } from '../rules/keys';
import { base } from './connection';
import { nouvelIdentifiant } from './identifiers';

/** A table of words, the table that links them, and who they hang from. */
export interface FamilleDeMots {
  table: string;
  pont: string;
  colonne: string;
  prefixe: string;
  porteur: string;
}

export const MOTS = {
  themes: { table: 'themes', pont: 'livre_theme', colonne: 'themeId', prefixe: 'T', porteur: 'livreId' },
  etiquettes: {
    table: 'etiquettes',
    pont: 'livre_etiquette',
    colonne: 'etiquetteId',
    prefixe: 'ET',
    porteur: 'livreId',
  },
  themesDuCarnet: {
    table: 'themes_carnet',
    pont: 'carnet_theme',
    colonne: 'themeId',
    prefixe: 'TC',
    porteur: 'carnetId',
  },
} as const satisfies Record<string, FamilleDeMots>;

/** Two spellings with one key are one word, which keeps the first spelling met. */
export function trouverOuCreerMot(famille: FamilleDeMots, nom: string, cle: string): string {
  const connu = base.premiere<{ id: string }>(`SELECT id FROM ${famille.table} WHERE nomNormalise = ?`, cle);
  if (connu) return connu.id;
  const id = nouvelIdentifiant(famille.prefixe);
  base.lancer(`INSERT INTO ${famille.table} (id, nom, nomNormalise) VALUES (?, ?, ?)`, id, nom, cle);
  return id;
}

/**
 * Links words to their owner, in the order given. Never removes a link: who replaces the words of an
 * owner deletes its links first. Runs inside the caller's transaction.
 */
export function attacherMots(
  famille: FamilleDeMots,
  porteurId: string,
  noms: readonly unknown[] | null | undefined,
): void {
  const vus = new Set<string>();
  for (const brut of noms ?? []) {
    const nom = String(brut || '').trim();
    const cle = cleDeMaison(nom);
    if (!nom || !cle || vus.has(cle)) continue;
    vus.add(cle);
    base.lancer(
      `INSERT OR IGNORE INTO ${famille.pont} (${famille.porteur}, ${famille.colonne}, ordre) VALUES (?, ?, ?)`,
      porteurId,
      trouverOuCreerMot(famille, nom, cle),
      vus.size,
    );
  }
}

export function motsDe(famille: FamilleDeMots, porteurId: string): string[] {
  return base
    .toutes<{ nom: string }>(
      `SELECT m.nom FROM ${famille.pont} p JOIN ${famille.table} m ON m.id = p.${famille.colonne}
       WHERE p.${famille.porteur} = ? ORDER BY p.ordre`,
      porteurId,
    )
    .map((mot) => mot.nom);
}
