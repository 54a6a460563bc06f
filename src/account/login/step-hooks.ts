import { type RefObject, useEffect, useRef } from 'react';
import { annoncer } from '../../phone/device/accessibility';

/** No longer true once the reader has left the step: an answer that comes later changes nothing. */
export function useEncoreLa(): RefObject<boolean> {
  const encoreLa = useRef(false);
  useEffect(() => {
    encoreLa.current = true;
    return () => {
      encoreLa.current = false;
    };
  }, []);
  return encoreLa;
}

/** Said aloud as it comes: the reader's finger is on a button, or on the keyboard. */
export function useAnnonce(phrase: string): void {
  useEffect(() => {
    if (phrase !== '') annoncer(phrase);
  }, [phrase]);
}
