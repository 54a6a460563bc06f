import { useContext } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { useHautDuClavier } from '../controls/keyboard';

/** How much of the bottom of the screen the phone's own bar covers: nothing of what a keyboard lifts above it. */
export function useBarreDuTelephone(): number {
  const marge = useContext(SafeAreaInsetsContext)?.bottom ?? 0;
  return useHautDuClavier() === null ? marge : 0;
}

/** In points. Lower bars have no buttons, only gestures, and leave some room by themselves. */
const BARRE_SANS_BOUTON = 40;
const AU_DESSUS_DES_BOUTONS = 8;

/** What stands at the bottom keeps clear of the phone's own bar, even a high one, and doesn't touch its buttons. */
export function useBasDeLEcran(bas: number): number {
  const barre = useBarreDuTelephone();
  const air = bas > 0 && barre > BARRE_SANS_BOUTON ? AU_DESSUS_DES_BOUTONS : 0;
  return Math.max(bas, barre + air);
}
