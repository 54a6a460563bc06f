import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { COULEURS } from '../../src/design/tokens/colours';
import { ESPACES, MESURES } from '../../src/design/tokens/spacing';
import { TYPO } from '../../src/design/tokens/type';

/** One page of the gallery, as wide as a phone. */
export function Planche({ titre, children }: { titre: string; children: ReactNode }) {
  return (
    <ScrollView role="main" style={styles.page} contentContainerStyle={styles.contenu}>
      <Text role="heading" aria-level={1} style={[TYPO.titrePage, styles.titre]}>
        {titre}
      </Text>
      {children}
    </ScrollView>
  );
}

/** A piece of the kit in one of its states, under the name of that state. */
export function Cas({ nom, children }: { nom: string; children: ReactNode }) {
  return (
    <View style={styles.cas}>
      <Text style={[TYPO.mention, styles.nom]}>{nom}</Text>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: COULEURS.fondPage },
  contenu: { padding: MESURES.margeExterieure, gap: ESPACES.tresGrand },
  titre: { color: COULEURS.textePrincipal },
  cas: { gap: ESPACES.petit },
  nom: { color: COULEURS.texteSecondaire },
});
