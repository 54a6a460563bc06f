import { createContext, type RefObject, useContext, useEffect, useRef, useState } from 'react';
import type { TextInput } from 'react-native';

/** Whether a field can have the keyboard: Android opens none while the window around is still opening. */
export const FenetrePrete = createContext(true);

/**
 * For a field that has the keyboard as soon as it is drawn. In a window that is still opening it asks for it later, and
 * has no `autoFocus`: it would have the focus already, and asking again would do nothing.
 */
export function useClavierDEmblee(voulu = false, saisie?: RefObject<TextInput | null>) {
  const prete = useContext(FenetrePrete);
  const [enAvance] = useState(voulu && !prete);
  const sienne = useRef<TextInput>(null);
  const ref = saisie ?? sienne;
  useEffect(() => {
    if (enAvance && prete) ref.current?.focus();
  }, [enAvance, prete, ref]);
  return { ref, autoFocus: voulu && !enAvance };
}
