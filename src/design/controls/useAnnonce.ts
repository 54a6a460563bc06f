import { useEffect } from 'react';
import { annoncer } from '../../phone/device/accessibility';

/** In milliseconds: a pause for what comes with a page, whose title is said first. */
export const APRES_LE_TITRE = 500;

/**
 * Says what has just appeared, and says it again when it changes. Android speaks a live region whose text changes, but
 * no view that comes with its text, whatever its role. `pause` is how long the text has to stay before it is said.
 */
export function useAnnonce(texte: string | false | null | undefined, pause = 0): void {
  useEffect(() => {
    if (!texte) return;
    const attente = setTimeout(() => annoncer(texte), pause);
    return () => clearTimeout(attente);
  }, [texte, pause]);
}
