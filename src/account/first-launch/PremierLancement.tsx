import { useEffect } from 'react';

import type { Arrivee } from '../rules/first-launch';

export interface ProprietesDuPremierLancement {
  ouvertureFinie?: boolean;
  onFini: (arrivee?: Arrivee | null) => void;
}

/** It has no step yet: the reader goes straight to the app. */
export function PremierLancement({ onFini }: ProprietesDuPremierLancement) {
  useEffect(() => onFini(), [onFini]);
  return null;
}
