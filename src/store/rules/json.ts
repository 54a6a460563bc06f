/** A stored value as a list. What isn't one, or can't be read, is an empty list: a damaged value must not close a page. */
export function listeDepuisJson<T = string>(valeur: unknown): T[] {
  const liste = objetDuJson(valeur);
  return Array.isArray(liste) ? liste : [];
}

/** A stored value as a record or a list; null when it is neither. */
export function objetDuJson(valeur: unknown): Record<string, unknown> | null {
  if (typeof valeur === 'object') return valeur as Record<string, unknown> | null;
  if (typeof valeur !== 'string' || valeur.trim() === '') return null;
  try {
    const lu: unknown = JSON.parse(valeur);
    return typeof lu === 'object' ? (lu as Record<string, unknown> | null) : null;
  } catch {
    return null;
  }
}

/** The records of a stored list; what else it holds is left out. */
export function objetsDuJson(valeur: unknown): Record<string, unknown>[] {
  return Array.isArray(valeur) ? valeur.map(objetDuJson).filter((objet) => objet !== null) : [];
}

/** What isn't a text is empty. */
export function texteDuJson(valeur: unknown): string {
  return typeof valeur === 'string' ? valeur.trim() : '';
}

/** What isn't a whole number above 0 is 0. */
export function compteDuJson(valeur: unknown): number {
  return typeof valeur === 'number' && Number.isInteger(valeur) && valeur > 0 ? valeur : 0;
}

/** An element of a list is like the list's first one, or a text or a number. */
function deMemeSorte(attendue: unknown, lue: unknown): boolean {
  if (typeof attendue !== 'object') return typeof lue === typeof attendue;
  if (attendue === null || typeof lue !== 'object' || lue === null) return false;
  if (!Array.isArray(attendue)) {
    return Object.entries(attendue).every(([champ, une]) => deMemeSorte(une, (lue as Record<string, unknown>)[champ]));
  }
  const [premier] = attendue;
  return (
    Array.isArray(lue) && lue.every((un) => (premier === undefined ? typeof un !== 'object' : deMemeSorte(premier, un)))
  );
}

/**
 * The fields of `modele` as `lu` has them. One that is missing there, or of another kind, stays as it is in the model:
 * for what an earlier version may have stored.
 */
export function selonLeModele<T extends object>(modele: T, lu: Readonly<Record<string, unknown>> | null): T {
  const champs = Object.entries(modele).map(([champ, attendue]) => {
    const lue = lu?.[champ];
    return [champ, deMemeSorte(attendue, lue) ? lue : attendue];
  });
  return Object.fromEntries(champs) as T;
}
