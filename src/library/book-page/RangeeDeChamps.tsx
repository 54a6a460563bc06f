import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTexteAgrandi } from '../../design/controls/large-print';
import { ESPACES } from '../../design/tokens/spacing';

/** Any narrower, a choice would cut "Français". */
const LARGEUR_D_UN_CHAMP = 132;

/** Shares a line equally, as long as texts leave room for it. */
export function RangeeDeChamps({ children }: { children: ReactNode }) {
  const enColonne = useTexteAgrandi();
  return (
    <View style={!enColonne && styles.rangee}>
      {Children.map(children, (champ) => (
        <View style={!enColonne && styles.dansLaRangee}>{champ}</View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  rangee: { flexDirection: 'row', flexWrap: 'wrap', columnGap: ESPACES.moyen },
  dansLaRangee: { flexGrow: 1, flexBasis: LARGEUR_D_UN_CHAMP },
});
