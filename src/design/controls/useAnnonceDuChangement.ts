import { useEffect, useRef } from 'react';
import { annoncer } from '../../phone/device/accessibility';

/** Says what the list shows each time that it changes, not as the page opens. An empty text is silence. */
export function useAnnonceDuChangement(texte: string): void {
  const derniere = useRef(texte);
  useEffect(() => {
    if (derniere.current === texte) return;
    derniere.current = texte;
    if (texte) annoncer(texte);
  }, [texte]);
}
