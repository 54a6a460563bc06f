import { useRef, useState } from 'react';

/**
 * The same function at every drawing, which does what the latest drawing asks. An effect that calls it doesn't run
 * again for it, and a row that is handed it isn't drawn again.
 */
export function useGeste<A extends unknown[], R>(geste: (...donnees: A) => R): (...donnees: A) => R {
  const dernier = useRef(geste);
  dernier.current = geste;
  const [stable] = useState(
    () =>
      (...donnees: A) =>
        dernier.current(...donnees),
  );
  return stable;
}
