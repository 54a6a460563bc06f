/** The first element of each key, in their order. */
export function unParCle<T>(liste: readonly T[], cleDe: (element: T) => string): T[] {
  const vues = new Set<string>();
  return liste.filter((element) => !vues.has(cleDe(element)) && vues.add(cleDe(element)));
}
