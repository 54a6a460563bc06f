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
