import { useEffect, useSyncExternalStore } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/** What the buttons of a full screen take at its foot, in points. */
let pied = 0;
const abonnes = new Set<() => void>();

function suivreLePied(abonne: () => void): () => void {
  abonnes.add(abonne);
  return () => abonnes.delete(abonne);
}

function poserLePied(hauteur: number): void {
  pied = hauteur;
  for (const abonne of abonnes) abonne();
}

/**
 * For a page that can't scroll its buttons out from under a message: whoever says it, the message then stands above
 * them. Answers their `onLayout`; `dessous` is the room that the page leaves under them.
 */
export function useBoutonsSansMessage(dessous: number): (mesure: LayoutChangeEvent) => void {
  useEffect(() => () => poserLePied(0), []);
  return ({ nativeEvent }) => poserLePied(nativeEvent.layout.height + dessous);
}

export const useHautDesBoutons = () => useSyncExternalStore(suivreLePied, () => pied);
