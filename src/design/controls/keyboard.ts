import { useSyncExternalStore } from 'react';
import { DeviceEventEmitter, Keyboard } from 'react-native';
import { useTexteAgrandi } from './large-print';

function suivreLeClavier(prevenir: () => void): () => void {
  const suivis = (['keyboardDidShow', 'keyboardDidHide'] as const).map((quand) =>
    Keyboard.addListener(quand, prevenir),
  );
  return () => {
    for (const suivi of suivis) suivi.remove();
  };
}

/** Where the phone's keyboard begins, from the top of the screen; null while it is closed. A browser never tells. */
export function useHautDuClavier(): number | null {
  return useSyncExternalStore(suivreLeClavier, () => (Keyboard.isVisible() ? Keyboard.metrics()!.screenY : null));
}

/** Android tells neither that the keyboard went with the last activity, nor that there is none in the new one. */
export function oublierLeClavier(): void {
  DeviceEventEmitter.emit('keyboardDidHide');
}

/** What a page's header, one row of books and the tabs take, in points. */
const HAUTEUR_D_UNE_LISTE = 480;

/**
 * In large print or on a small phone, an open keyboard leaves too little of a list for anything to float over it or stand
 * below it.
 */
export function useListeALEtroit(): boolean {
  const hautDuClavier = useHautDuClavier();
  const agrandi = useTexteAgrandi();
  return hautDuClavier !== null && (agrandi || hautDuClavier < HAUTEUR_D_UNE_LISTE);
}
