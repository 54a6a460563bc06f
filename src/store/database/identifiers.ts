let compteur = 0;

/** The count keeps two rows made in the same millisecond apart; the time keeps two launches apart. */
export function nouvelIdentifiant(prefixe: string): string {
  compteur += 1;
  return `${prefixe}-${Date.now().toString(36)}-${compteur.toString(36)}`;
}
