import { useContext } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

/** What stands at the bottom keeps clear of the phone's own bar, even a high one. */
export function useBasDeLEcran(bas: number): number {
  return Math.max(bas, useContext(SafeAreaInsetsContext)?.bottom ?? 0);
}
