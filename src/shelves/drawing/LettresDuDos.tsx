import { StyleSheet, type TextStyle, View } from 'react-native';
import { DESSINE } from '../../design/controls/large-print';
import { ETAGERE } from '../../design/layout/shelves';
import { Text } from '../../design/pieces/Text';
import { TYPO } from '../../design/tokens/type';
import type { TrancheLettree } from './spine-sizes';

const { tranche } = ETAGERE;

interface Proprietes extends TrancheLettree {
  encre: string;
  /** Multiplies every measure. */
  echelle?: number;
  /** Below 1 for a title that has to fit a spine of a given size. */
  partDuTitre?: number;
  /** Towards the foot, clear of a band at the head. */
  descente?: number;
}

function agrandi({ fontSize, lineHeight, letterSpacing = 0 }: typeof TYPO.titreDeTranche, fois: number): TextStyle {
  return { fontSize: fontSize * fois, lineHeight: lineHeight * fois, letterSpacing: letterSpacing * fois };
}

/** Title and author along a spine, read from its foot up. */
export function LettresDuDos({
  largeur,
  hauteur,
  lignes,
  nom,
  nomAPart = false,
  encre,
  echelle = 1,
  partDuTitre = 1,
  descente = 0,
}: Proprietes) {
  const couche = {
    width: hauteur * echelle,
    height: largeur * echelle,
    left: ((largeur - hauteur) / 2) * echelle,
    top: ((hauteur - largeur) / 2 + descente) * echelle,
    columnGap: tranche.ecart * echelle,
  };
  // The lines are broken to leave the ends free. No padding holds them to it: a font a hair wider would break them again.
  return (
    <View style={[styles.couche, couche, nomAPart && styles.nomAPart]}>
      <Text
        allowFontScaling={false}
        style={[styles.titre, agrandi(TYPO.titreDeTranche, echelle * partDuTitre), { color: encre }]}
      >
        {lignes.join('\n')}
      </Text>
      {nom !== '' && (
        <Text allowFontScaling={false} style={[styles.nom, agrandi(TYPO.auteurDeTranche, echelle), { color: encre }]}>
          {nom}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  couche: {
    position: 'absolute',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    transform: [{ rotate: '-90deg' }],
  },
  nomAPart: { flexDirection: 'column' },
  titre: { ...TYPO.titreDeTranche, ...DESSINE, flexShrink: 0, textAlign: 'center' },
  nom: { ...TYPO.auteurDeTranche, ...DESSINE, flexShrink: 0, opacity: tranche.opaciteAuteur },
});
