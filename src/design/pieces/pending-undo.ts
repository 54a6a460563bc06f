import { useLayoutEffect } from 'react';

let offertes = 0;

/** While it is true, what was just removed may still come back: nothing that it needs may be thrown away. */
export const uneAnnulationEstOfferte = () => offertes > 0;

/** For whatever holds a message with a button. */
export function useAnnulationOfferte(offerte: boolean): void {
  useLayoutEffect(() => {
    if (!offerte) return;
    offertes += 1;
    return () => {
      offertes -= 1;
    };
  }, [offerte]);
}
