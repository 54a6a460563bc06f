import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

/** Milliseconds within which two taps are one gesture. */
const DOUBLE_TOUCHER = 400;

/**
 * For a tap that puts another button under the finger: after `ignorer`, `ecran` takes the second tap of a quick hand in
 * that button's place. It is drawn over the page, and shows nothing.
 */
export function useSecondToucher() {
  const [attendu, setAttendu] = useState(false);
  useEffect(() => {
    if (!attendu) return;
    const fin = setTimeout(() => setAttendu(false), DOUBLE_TOUCHER);
    return () => clearTimeout(fin);
  }, [attendu]);
  return {
    ignorer: () => setAttendu(true),
    ecran: attendu && <View collapsable={false} style={StyleSheet.absoluteFill} />,
  };
}
