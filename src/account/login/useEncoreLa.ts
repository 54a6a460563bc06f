import { type RefObject, useEffect, useRef } from 'react';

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
