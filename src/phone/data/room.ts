// A phone writes at once, and a write that finds no room fails there and then. A browser keeps what was written a
// moment later, and only then learns that it can't: its storage says so here.

let manque = false;
const abonnes = new Set<() => void>();

export const laPlaceManque = () => manque;

export function suivreLaPlace(abonne: () => void): () => void {
  abonnes.add(abonne);
  return () => abonnes.delete(abonne);
}

export function noterQueLaPlaceManque(oui: boolean): void {
  if (manque === oui) return;
  manque = oui;
  for (const abonne of abonnes) abonne();
}
