import { useContext } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { useHautDuClavier } from '../controls/keyboard';

/** How much of the bottom of the screen the phone's own bar covers: nothing of what a keyboard lifts above it. */
export function useBarreDuTelephone(): number {
  const marge = useContext(SafeAreaInsetsContext)?.bottom ?? 0;
  return useHautDuClavier() === null ? marge : 0;
}

/** What stands at the bottom keeps clear of the phone's own bar, even a high one. */
export function useBasDeLEcran(bas: number): number {
  return Math.max(bas, useBarreDuTelephone());
}
