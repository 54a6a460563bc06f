import { useState } from 'react';

type Eveil = typeof import('expo-keep-awake');

/** It throws at import where its native half is missing. */
function garderEveille(): Eveil['useKeepAwake'] {
  try {
    return require('expo-keep-awake').useKeepAwake;
  } catch {
    return () => {};
  }
}

/**
 * While it is drawn, the screen stays lit without a touch. Once dark, Android stops what records, and the camera. A
 * phone that can't stay awake goes dark in its time.
 */
export function EcranEveille(): null {
  const [useEveil] = useState(() => garderEveille());
  useEveil(undefined, { suppressDeactivateWarnings: true });
  return null;
}
