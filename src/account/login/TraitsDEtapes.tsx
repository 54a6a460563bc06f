import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { PREMIER_LANCEMENT } from '../../design/layout/first-launch';
import { libelleDesTraits, traitsDuChemin } from '../rules/code';
import type { CheminDuPremierLancement, EtapeDuPremierLancement } from '../rules/first-launch';

interface Proprietes {
  chemin: CheminDuPremierLancement;
  etape: EtapeDuPremierLancement;
  style?: StyleProp<ViewStyle>;
}

/** How far the reader is on the way: one dash for each step. */
export function TraitsDEtapes({ chemin, etape, style }: Proprietes) {
  const traits = traitsDuChemin(chemin, etape);
  if (traits.length === 0) return null;
  return (
    <View accessible role="progressbar" aria-label={libelleDesTraits(chemin, etape)} style={[styles.traits, style]}>
      {traits.map((etat, rang) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a way never changes its steps.
        <View key={rang} style={[styles.trait, { backgroundColor: TRAITS[etat] }]} />
      ))}
    </View>
  );
}

const { traits: TRAITS } = PREMIER_LANCEMENT;

const styles = StyleSheet.create({
  traits: { flexDirection: 'row', gap: TRAITS.ecart, marginHorizontal: TRAITS.marge },
  trait: { flex: 1, height: TRAITS.hauteur, borderRadius: TRAITS.rayon },
});
