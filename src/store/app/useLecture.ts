import { useMemo } from 'react';
import { base } from '../database/base';

/** Grows with every row that is written. */
function lignesEcrites(): number {
  return base.premiere<{ combien: number }>('SELECT total_changes() AS combien')!.combien;
}

/**
 * What a screen shows of the library. It is read while the screen draws, and again only once something was
 * written or one of the values in `selon` has changed: a scroll or a letter typed elsewhere reads nothing.
 *
 *   const livres = useLecture(() => chercherLivres(recherche, tri), [recherche, tri]);
 */
export function useLecture<T>(lire: () => T, selon: readonly unknown[] = []): T {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller's list is checked where it is written.
  return useMemo(lire, [lignesEcrites(), ...selon]);
}
