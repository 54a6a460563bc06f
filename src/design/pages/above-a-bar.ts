import { createContext, useContext } from 'react';
import { useBarreDuTelephone } from './useBasDeLEcran';

/** True around a view that ends above a bar of the app, which keeps clear of the phone's own bar for both. */
export const AuDessusDUneBarre = createContext(false);

/** How much of the bottom of the surrounding view lies under the phone's navigation bar. */
export function useBasRecouvert(): number {
  const marge = useBarreDuTelephone();
  return useContext(AuDessusDUneBarre) ? 0 : marge;
}
