import { StyleSheet, Text, View } from 'react-native';
import { COULEURS } from '../tokens/colours';
import { EN_TETE, MESURES } from '../tokens/spacing';
import { TYPO } from '../tokens/type';
import { PAGE, PageFiche, TYPO_FICHE } from './page-frame';

interface Proprietes {
  titre: string;
  /** The name of the page that the reader came from. */
  retour?: string;
  /** A page without it stands in a tab. */
  onRetour?: () => void;
}

/** A page that says only its title. */
export function PageNue({ titre, retour = '', onRetour }: Proprietes) {
  if (onRetour) {
    return (
      <PageFiche retour={retour} libelle={titre} onRetour={onRetour}>
        <Text role="heading" aria-level={1} style={TYPO_FICHE.titre}>
          {titre}
        </Text>
      </PageFiche>
    );
  }
  return (
    <View style={[PAGE.ecran, styles.onglet]}>
      <Text role="heading" aria-level={1} style={styles.titre}>
        {titre}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  onglet: { paddingTop: EN_TETE.barreEtat, paddingHorizontal: MESURES.margeExterieure },
  titre: { ...TYPO.titrePage, color: COULEURS.textePrincipal },
});
