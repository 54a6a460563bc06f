import { type RefObject, useEffect, useRef } from 'react';
import type { View } from 'react-native';
import { poserLeFocus } from '../../phone/device/accessibility';

/** Whoever closes something goes on from what opened it. */
export function useFocusRendu(ouvert: boolean, vue: RefObject<View | null>): void {
  const etaitOuvert = useRef(ouvert);
  useEffect(() => {
    if (etaitOuvert.current && !ouvert) poserLeFocus(vue);
    etaitOuvert.current = ouvert;
  }, [ouvert, vue]);
}
