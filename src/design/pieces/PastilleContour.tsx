import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { CARTE_DU_SCAN } from '../layout/add-and-scan';
import { COULEURS } from '../tokens/colours';
import { MESURES } from '../tokens/spacing';
import { TYPO } from '../tokens/type';
import { Text } from './Text';

/** One word about a thing, in an outline. */
export function PastilleContour({ libelle, style }: { libelle: string; style?: StyleProp<ViewStyle> }) {
  return (
    <View style={[styles.pastille, style]}>
      <Text style={styles.libelleDeLaPastille}>{libelle}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  pastille: {
    alignSelf: 'flex-start',
    paddingVertical: CARTE_DU_SCAN.padPastilleV,
    paddingHorizontal: CARTE_DU_SCAN.padPastilleH,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.textePrincipal,
    borderRadius: CARTE_DU_SCAN.rayonPastille,
  },
  libelleDeLaPastille: { ...TYPO.pastilleContour, color: COULEURS.textePrincipal },
});
