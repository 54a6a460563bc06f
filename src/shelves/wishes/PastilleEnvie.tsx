import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icone } from '../../design/icons/Icone';
import { FICHE_LIVRE } from '../../design/layout/book-page';
import { Text } from '../../design/pieces/Text';
import { ROLES } from '../../design/tokens/roles';
import { ESPACES, MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';

interface Proprietes {
  /** It opens the choice of a status. */
  fleche?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Stands where a book of the library shows its status. */
export function PastilleEnvie({ fleche = false, style }: Proprietes) {
  const { hauteur, fleche: chevron, traitFleche } = FICHE_LIVRE.pastille;
  return (
    <View style={[styles.pastille, fleche && { height: hauteur }, style]}>
      <Text style={styles.mot}>Envie</Text>
      {fleche && <Icone role="deplie" couleur={ROLES.marque} taille={chevron} cadre={chevron} trait={traitFleche} />}
    </View>
  );
}

const { padV, padH, rayon } = FICHE_LIVRE.envie.pastille;

const styles = StyleSheet.create({
  pastille: {
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    gap: ESPACES.tresPetit,
    paddingVertical: padV,
    paddingHorizontal: padH,
    borderWidth: MESURES.filet,
    borderColor: ROLES.marque,
    borderRadius: rayon,
  },
  mot: { ...TYPO.pastilleEnvie, color: ROLES.marque },
});
