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

const estSimple = (valeur: unknown) => typeof valeur !== 'object';

/**
 * The fields of `modele` as `lu` has them: what is of another kind there, or missing, stays as it is in the model. A list
 * may only hold texts and numbers. For a record that an older version stored.
 */
export function selonLeModele<T extends object>(modele: T, lu: Readonly<Record<string, unknown>>): T {
  const relire = ([champ, defaut]: [string, unknown]) => {
    const valeur = lu[champ];
    const deMemeSorte = Array.isArray(defaut)
      ? Array.isArray(valeur) && valeur.every(estSimple)
      : estSimple(defaut) && typeof valeur === typeof defaut;
    return [champ, deMemeSorte ? valeur : defaut];
  };
  return Object.fromEntries(Object.entries(modele).map(relire)) as T;
}
