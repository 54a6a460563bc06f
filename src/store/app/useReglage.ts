import { useState } from 'react';
import { ecrireReglage, lireReglage } from '../database/setting-rows';

/** A setting as the state of the screen that holds it: read once, written at each change. */
export function useReglage(cle: string, defaut: string): [string, (valeur: string) => void] {
  const [valeur, changer] = useState(() => lireReglage(cle, defaut));
  return [
    valeur,
    (nouvelle) => {
      changer(nouvelle);
      ecrireReglage(cle, nouvelle);
    },
  ];
}
