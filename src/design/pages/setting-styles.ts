import { StyleSheet } from 'react-native';
import { REGLAGES } from '../layout/settings';
import { COULEURS } from '../tokens/colours';
import { ROLES, SOULIGNEMENT_LIEN } from '../tokens/roles';
import { EN_TETE, MESURES } from '../tokens/spacing';
import { TYPO } from '../tokens/type';

/** What the pages of the settings have in common. */
export const COMMUNS = StyleSheet.create({
  /** What a page opens with. */
  phrase: {
    ...TYPO.phraseDeTesAccords,
    color: COULEURS.texteCourant,
    marginTop: REGLAGES.accords.sousLeTitre,
    marginBottom: REGLAGES.accords.avantLaPremiere,
  },
  libelle: { ...TYPO.libelleReglage, color: COULEURS.textePrincipal },
  aide: { ...TYPO.texteAide, color: COULEURS.texteSecondaire },
  aideDessous: { ...TYPO.texteAide, color: COULEURS.texteSecondaire, marginTop: REGLAGES.hautDeLAide },
  lien: { ...SOULIGNEMENT_LIEN, color: ROLES.lien },
  /** The lines of a row or of a card, between its picture and its chevron. */
  textes: { flex: 1, gap: REGLAGES.aideDeLaRangee.ecart },
  aToucher: { justifyContent: 'center', minHeight: EN_TETE.zoneTactile },
  appuyee: { backgroundColor: COULEURS.fondAppui },
  carte: {
    padding: REGLAGES.profil.padding,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.bordure,
    borderRadius: MESURES.rayonCarte,
    backgroundColor: COULEURS.fondCarte,
  },
});
