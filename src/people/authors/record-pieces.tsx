import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { FICHE_AUTEUR, FICHE_MAISON } from '../../design/layout/library';
import { COULEURS } from '../../design/tokens/colours';
import { MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import type { Fait } from '../../library/rules/page-sections';

/** What is known of a book or of a person, a fact a row. */
export function LignesDeFaits({ lignes }: { lignes: readonly Fait[] }) {
  const enColonne = useWindowDimensions().fontScale > FICHE_MAISON.grossissementEmpile;
  return lignes.map(({ nom, valeur }) => (
    <View key={nom} style={[styles.fait, enColonne && styles.enColonne]}>
      <Text style={[styles.nom, !enColonne && styles.aGauche]}>{nom}</Text>
      <Text style={[styles.valeur, !enColonne && styles.aDroite]}>{valeur}</Text>
    </View>
  ));
}

const styles = StyleSheet.create({
  fait: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: FICHE_AUTEUR.ecartLibelleValeur,
    minHeight: FICHE_AUTEUR.hauteurFait,
    paddingVertical: FICHE_AUTEUR.airDuFait,
    borderBottomWidth: MESURES.filet,
    borderBottomColor: COULEURS.bordure,
  },
  enColonne: { flexDirection: 'column', alignItems: 'flex-start', gap: FICHE_AUTEUR.sousLeLibelle },
  nom: { ...TYPO.libelleDeFait, color: COULEURS.textePrincipal },
  aGauche: { maxWidth: '45%' },
  valeur: { ...TYPO.valeurDeFait, color: COULEURS.texteSecondaire },
  aDroite: { flex: 1, textAlign: 'right' },
});
