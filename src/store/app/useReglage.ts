import { useState } from 'react';
import { ecrireReglage, lireReglage } from '../database/setting-rows';
import { tenter } from './attempt';

/** A setting as the state of the screen that holds it: read once, written at each change. */
export function useReglage(cle: string, defaut: string): [string, (valeur: string) => void] {
  const [valeur, changer] = useState(() => lireReglage(cle, defaut));
  return [
    valeur,
    (nouvelle) => {
      changer(nouvelle);
      tenter(() => ecrireReglage(cle, nouvelle));
    },
  ];
}
