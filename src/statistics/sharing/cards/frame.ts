import type { ViewStyle } from 'react-native';
import { CARTES_DE_LA_CARTOGRAPHIE } from '../../../design/layout/statistics';
import type { FormatDImage } from '../../rules/share-words';

/** The size and the margins of a share card, and the gap between its label, its body and its footer. */
export function cadreDeLaCarte(format: FormatDImage, echelle: number): ViewStyle {
  const { hauteur, haut, cotes, bas, ecart } = CARTES_DE_LA_CARTOGRAPHIE.formats[format];
  return {
    width: CARTES_DE_LA_CARTOGRAPHIE.largeur * echelle,
    height: hauteur * echelle,
    paddingTop: haut * echelle,
    paddingHorizontal: cotes * echelle,
    paddingBottom: bas * echelle,
    gap: ecart * echelle,
  };
}
