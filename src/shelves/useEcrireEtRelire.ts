import { useReducer } from 'react';
import { ecrire } from '../design/pages/writing';

/** For a page that writes what it shows: it is drawn again after each write, and so reads the store again. */
export function useEcrireEtRelire(): typeof ecrire {
  const [, redessiner] = useReducer((dessins: number) => dessins + 1, 0);
  return (ecriture, ditesIci) => {
    const tentative = ecrire(ecriture, ditesIci);
    redessiner();
    return tentative;
  };
}
