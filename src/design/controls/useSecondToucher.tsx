import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

/** Milliseconds within which two taps are one gesture. */
const DOUBLE_TOUCHER = 400;

/**
 * For a tap that puts another button under the finger: after `ignorer`, `ecran` takes the second tap of a quick hand in
 * that button's place. It is drawn over the page, and shows nothing.
 */
export function useSecondToucher() {
  const [touchers, setTouchers] = useState(0);
  useEffect(() => {
    if (touchers === 0) return;
    const fin = setTimeout(() => setTouchers(0), DOUBLE_TOUCHER);
    return () => clearTimeout(fin);
  }, [touchers]);
  return {
    ignorer: () => setTouchers((avant) => avant + 1),
    ecran: touchers > 0 && <View collapsable={false} style={StyleSheet.absoluteFill} />,
  };
}
