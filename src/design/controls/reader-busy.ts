import { useEffect } from 'react';

let occupations = 0;

/** For a window or a form: what the reader began there would be lost if the page went away under it. */
export function useLecteurOccupe(occupe: boolean): void {
  useEffect(() => {
    if (!occupe) return;
    occupations += 1;
    return () => {
      occupations -= 1;
    };
  }, [occupe]);
}

export const leLecteurEstOccupe = () => occupations > 0;
