import { useEffect, useRef } from 'react';
import { annoncer } from '../../phone/device/accessibility';

/** Says what the list shows each time that it changes, not as the page opens. */
export function useAnnonceDuChangement(texte: string): void {
  const derniere = useRef(texte);
  useEffect(() => {
    if (derniere.current === texte) return;
    derniere.current = texte;
    annoncer(texte);
  }, [texte]);
}
