import { useSyncExternalStore } from 'react';
import { Keyboard } from 'react-native';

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
