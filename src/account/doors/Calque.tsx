import type { ReactNode } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';

interface Proprietes {
  /** Covers the app whole while there is one. */
  dessus: ReactNode;
  /** The app, which stays as it is underneath. */
  children: ReactNode;
}

export function Calque({ dessus, children }: Proprietes) {
  const couverte = Boolean(dessus);
  return (
    <>
      <View aria-hidden={couverte} style={[styles.app, couverte && HORS_D_ATTEINTE]}>
        {children}
      </View>
      {couverte && <View style={StyleSheet.absoluteFill}>{dessus}</View>}
    </>
  );
}

/** A browser's keyboard would still reach what is covered. */
const HORS_D_ATTEINTE = { visibility: 'hidden' } as ViewStyle;

const styles = StyleSheet.create({ app: { flex: 1 } });
