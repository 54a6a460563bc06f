/**
 * The fields of a form that differ from what they were when it opened. Only these are saved: the encyclopedias may
 * have filled the others meanwhile.
 */
export function champsChanges<F extends object>(debut: F, copie: F): Partial<F> {
  const aComparer = (valeur: unknown) => (typeof valeur === 'string' ? valeur.trim() : JSON.stringify(valeur));
  const champs = Object.keys(copie) as (keyof F)[];
  const changes = champs.filter((champ) => aComparer(copie[champ]) !== aComparer(debut[champ]));
  return Object.fromEntries(changes.map((champ) => [champ, copie[champ]])) as Partial<F>;
}

/** An error goes as soon as its field is typed in. */
export function erreursQuiRestent<E extends object>(erreurs: E, champsTapes: object): Partial<E> {
  return Object.fromEntries(Object.entries(erreurs).filter(([champ]) => !(champ in champsTapes))) as Partial<E>;
}
