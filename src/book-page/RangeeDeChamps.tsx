import { Children, type ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { ESPACES } from '../design/tokens/spacing';

/** Any narrower, a choice would cut "Français". */
const LARGEUR_D_UN_CHAMP = 132;

/** Shares a line equally, as long as texts leave room for it. */
export function RangeeDeChamps({ children }: { children: ReactNode }) {
  const flexBasis = LARGEUR_D_UN_CHAMP * useWindowDimensions().fontScale;
  return (
    <View style={styles.rangee}>
      {Children.map(children, (champ) => (
        <View style={[styles.champ, { flexBasis }]}>{champ}</View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  rangee: { flexDirection: 'row', flexWrap: 'wrap', columnGap: ESPACES.moyen },
  champ: { flexGrow: 1 },
});
