import { StyleSheet, View } from 'react-native';
import type { RoleDIcone } from '../icons/glyphs';
import { Icone } from '../icons/Icone';
import { FICHE_LIVRE } from '../layout/book-page';
import { FICHE_AUTEUR } from '../layout/library';
import { COULEURS } from '../tokens/colours';
import { ROLES } from '../tokens/roles';
import { MESURES } from '../tokens/spacing';
import { TYPO } from '../tokens/type';
import { Pressable } from './Pressable';
import { Text } from './Text';

const GESTE = { ...FICHE_LIVRE.ajoutAuTitre, opaciteAuToucher: 0.6 } as const;

interface Proprietes {
  /** The title, in capitals. */
  children: string;
  avant?: number;
  apres?: number;
  compte?: number | string;
  /** A round button at the end of the line. */
  geste?: { role: RoleDIcone; parle: string; onPress: () => void } | null;
}

/** Opens a section of a record page. */
export function SectionAFilet({
  children,
  avant = FICHE_AUTEUR.avantSection,
  apres = FICHE_AUTEUR.apresSection,
  compte,
  geste,
}: Proprietes) {
  const titre = { role: 'heading', 'aria-level': 2 } as const;
  return (
    <View
      {...(!geste && { ...titre, accessible: true })}
      style={[styles.section, { marginTop: avant, marginBottom: apres }]}
    >
      <Text {...(geste && titre)} style={styles.titre}>
        {children}
      </Text>
      <View style={styles.filet} />
      {compte !== undefined && <Text style={styles.compte}>{compte}</Text>}
      {geste && (
        <Pressable
          role="button"
          aria-label={geste.parle}
          hitSlop={(GESTE.zone - GESTE.rond) / 2}
          onPress={geste.onPress}
          style={({ pressed }) => [styles.geste, pressed && styles.appuye]}
        >
          <Icone role={geste.role} taille={GESTE.picto} cadre={GESTE.rond} trait={GESTE.trait} />
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { flexDirection: 'row', alignItems: 'center', gap: FICHE_AUTEUR.ecartTitreFilet },
  titre: { ...TYPO.titreSection, flexShrink: 1, color: ROLES.titreSection },
  filet: { flex: 1, height: MESURES.filet, backgroundColor: COULEURS.bordure },
  compte: { ...TYPO.compteSection, color: COULEURS.texteSecondaire },
  geste: { borderRadius: GESTE.rond / 2, backgroundColor: COULEURS.fondNote },
  appuye: { opacity: GESTE.opaciteAuToucher },
});
