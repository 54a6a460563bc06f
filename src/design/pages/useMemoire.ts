import { useCallback, useRef, useState } from 'react';

/**
 * State that a card finds again when the reader comes back to it. `memoire` is the card's own and is written in
 * place; without one this is plain state.
 */
export function useMemoire<T>(
  memoire: Record<string, unknown> | undefined,
  cle: string,
  auDebut: T,
): [T, (suite: T | ((valeur: T) => T)) => void] {
  const [valeur, setValeur] = useState(() => (memoire && cle in memoire ? (memoire[cle] as T) : auDebut));
  const derniere = useRef(valeur);
  const changer = useCallback(
    (suite: T | ((valeur: T) => T)) => {
      derniere.current = typeof suite === 'function' ? (suite as (valeur: T) => T)(derniere.current) : suite;
      // At once, and not at the next drawing: the same gesture may open another page.
      if (memoire) memoire[cle] = derniere.current;
      setValeur(derniere.current);
    },
    [memoire, cle],
  );
  return [valeur, changer];
}
