import { useEffect } from 'react';

let occupations = 0;

/** What opens by itself, until the reader is free. */
const enAttente = new Set<() => void>();

/** For a window or a form: what the reader began there would be lost if the page went away under it. */
export function useLecteurOccupe(occupe: boolean): void {
  useEffect(() => {
    if (!occupe) return;
    occupations += 1;
    return () => {
      occupations -= 1;
      for (const venir of enAttente) venir();
    };
  }, [occupe]);
}

export const leLecteurEstOccupe = () => occupations > 0;

/**
 * For a window that opens by itself: it comes when nothing that the reader asked for is open, for two at once can
 * freeze a phone. Answers what gives it up.
 */
export function quandLeLecteurEstLibre(ouvrir: () => void): () => void {
  // A frame later: what the reader has just touched opens first.
  const venir = () =>
    requestAnimationFrame(() => {
      if (!leLecteurEstOccupe() && enAttente.delete(venir)) ouvrir();
    });
  enAttente.add(venir);
  venir();
  return () => enAttente.delete(venir);
}
