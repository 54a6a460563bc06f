import { StyleSheet, View } from 'react-native';
import { Logotype, PHRASE_DE_LA_MARQUE } from '../../design/brand/marks';
import { CARTES_DE_LA_CARTOGRAPHIE } from '../../design/layout/statistics';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { jambagesDeLiterata, POLICES } from '../../design/tokens/type';

const { filet, pied } = CARTES_DE_LA_CARTOGRAPHIE;

/** Signs every share card. */
export function PiedDeCarte({ echelle = 1 }: { echelle?: number }) {
  const phrase = pied.devise * echelle;
  return (
    <View
      style={[
        styles.pied,
        {
          gap: pied.ecart * echelle,
          paddingTop: pied.haut * echelle,
          borderTopWidth: filet * echelle,
        },
      ]}
    >
      <Logotype echelon="interface" taille={pied.marque * echelle} />
      <Text
        numberOfLines={1}
        style={[styles.phrase, { fontSize: phrase, lineHeight: phrase, paddingBottom: jambagesDeLiterata(phrase, 1) }]}
      >
        {PHRASE_DE_LA_MARQUE}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  pied: {
    flexDirection: 'row',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    borderTopColor: COULEURS.bordure,
  },
  phrase: { fontFamily: POLICES.titre400Italique, color: COULEURS.phraseMarque },
});
