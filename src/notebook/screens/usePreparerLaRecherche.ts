import { useEffect } from 'react';

const A_LA_FOIS = 256;

/** While the reader looks for the first letters, what a search looks into is got ready, a few records at a time. */
export function usePreparerLaRecherche<T>(
  fiches: readonly T[],
  preparer: (fiche: T) => unknown,
  ouverte: boolean,
): void {
  useEffect(() => {
    if (!ouverte) return;
    let suite: ReturnType<typeof setTimeout>;
    const preparerDepuis = (debut: number) => {
      fiches.slice(debut, debut + A_LA_FOIS).forEach(preparer);
      if (debut + A_LA_FOIS < fiches.length) suite = setTimeout(() => preparerDepuis(debut + A_LA_FOIS));
    };
    suite = setTimeout(() => preparerDepuis(0));
    return () => clearTimeout(suite);
  }, [fiches, preparer, ouverte]);
}
