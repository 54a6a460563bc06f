import { StyleSheet } from 'react-native';
import { ETAGERE } from '../design/layout/shelves';
import { COULEURS } from '../design/tokens/colours';
import { ESPACES, MESURES } from '../design/tokens/spacing';
import { TYPO } from '../design/tokens/type';

const { ligne, soulevee, choisir } = ETAGERE;

/** A background reaches so far beyond what its row holds. */
export const DEBORD_DE_LA_LIGNE = ESPACES.petit;

const avecUnFond = {
  marginHorizontal: -DEBORD_DE_LA_LIGNE,
  paddingHorizontal: DEBORD_DE_LA_LIGNE,
  borderBottomColor: 'transparent',
} as const;

/** What the rows of books and of shelves share, on every page of the shelves. */
export const STYLES_DE_LA_LIGNE = StyleSheet.create({
  ligne: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: ligne.ecart,
    minHeight: ligne.hauteur,
    paddingVertical: ESPACES.petit,
  },
  filet: { borderBottomWidth: MESURES.filet, borderBottomColor: COULEURS.bordure },
  appuyee: { backgroundColor: COULEURS.fondNote },
  cochee: { ...avecUnFond, borderRadius: choisir.rayonRetenue, backgroundColor: COULEURS.fondEnvieChoisie },
  soulevee: {
    ...avecUnFond,
    borderRadius: soulevee.rayon,
    backgroundColor: COULEURS.fondCarte,
    boxShadow: `0 0 0 ${soulevee.contour}px ${COULEURS.filetPuce}`,
  },
  colonne: { alignItems: 'center', width: ligne.colonne },
  textes: { flex: 1, gap: ESPACES.minuscule },
  titre: { ...TYPO.titreDeLaLigneDEtagere, color: COULEURS.textePrincipal },
  auteurs: { ...TYPO.auteurDeLaLigneDEtagere, color: COULEURS.texteSecondaire },
  detail: { ...TYPO.pagesDeLaLigneDEtagere, color: COULEURS.texteSecondaire },
  /** The secondary ink is too faint on the colour of a ticked row. */
  surLaCoche: { color: COULEURS.texteCourant },
  intertitre: { ...TYPO.intertitreDuChoix, color: COULEURS.texteSecondaire, textTransform: 'uppercase' },
});
