import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

/** Milliseconds within which two taps are one gesture. */
const DOUBLE_TOUCHER = 400;

/**
 * For a tap that puts another button under the finger: after `ignorer`, `ecran` takes the second tap of a quick hand in
 * that button's place. It is drawn over the page, and shows nothing.
 */
export function useSecondToucher() {
  // Each tap is an object of its own: one that comes as the wait for the last one ends has its whole time too.
  const [toucher, setToucher] = useState<object | null>(null);
  useEffect(() => {
    if (!toucher) return;
    const fin = setTimeout(() => setToucher(null), DOUBLE_TOUCHER);
    return () => clearTimeout(fin);
  }, [toucher]);
  return {
    ignorer: () => setToucher({}),
    ecran: toucher && <View collapsable={false} style={StyleSheet.absoluteFill} />,
  };
}
