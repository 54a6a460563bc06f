import { useSyncExternalStore } from 'react';

/** How much of the reader's file is read, from 0 to 1; null while there is none to read. */
let lue: number | null = null;
const abonnes = new Set<() => void>();

export function noterLaLecture(part: number | null): void {
  lue = part;
  for (const abonne of abonnes) abonne();
}

function abonner(abonne: () => void): () => void {
  abonnes.add(abonne);
  return () => void abonnes.delete(abonne);
}

export function useLectureEnCours(): number | null {
  return useSyncExternalStore(abonner, () => lue);
}
