import { useEffect } from 'react';
import type { GestureResponderEvent } from 'react-native';

let occupations = 0;
let doigtPose = false;

/** What opens by itself, until the reader is free. */
const enAttente = new Set<() => void>();

/** For a window or a form: what the reader began there would be lost if the page went away under it. */
export function useLecteurOccupe(occupe: boolean): void {
  useEffect(() => {
    if (!occupe) return;
    occupations += 1;
    return () => {
      occupations -= 1;
      reprendre();
    };
  }, [occupe]);
}

function reprendre(): void {
  for (const venir of enAttente) venir();
}

function suivreLeDoigt({ nativeEvent }: GestureResponderEvent): void {
  doigtPose = nativeEvent.touches.length > 0;
  if (!doigtPose) reprendre();
}

/** Around the pages: a window that came under a finger would meet the one that this finger opens. */
export const SOUS_LE_DOIGT = {
  onTouchStart: suivreLeDoigt,
  onTouchEnd: suivreLeDoigt,
  onTouchCancel: suivreLeDoigt,
} as const;

export const leLecteurEstOccupe = () => occupations > 0;

/**
 * For a window that opens by itself: it comes when nothing that the reader asked for is open, for two at once can
 * freeze a phone. Answers what gives it up.
 */
export function quandLeLecteurEstLibre(ouvrir: () => void): () => void {
  // A frame later: what the reader has just touched opens first.
  const venir = () =>
    requestAnimationFrame(() => {
      if (!doigtPose && !leLecteurEstOccupe() && enAttente.delete(venir)) ouvrir();
    });
  enAttente.add(venir);
  venir();
  return () => enAttente.delete(venir);
}
