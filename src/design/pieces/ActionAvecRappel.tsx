import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { PORTES_DE_L_IA } from '../layout/people-and-ai';
import { COULEURS } from '../tokens/colours';
import { TYPO } from '../tokens/type';
import { A_VENIR } from './markers';
import { Pressable } from './Pressable';
import { Text } from './Text';

interface Proprietes {
  libelle: string;
  /** What the reader should know before touching it. */
  rappel: string;
  parle?: string;
  /** Beside the label. */
  marque?: ReactNode;
  pale?: boolean;
  enCours?: boolean;
  onPress: () => void;
}

/** An action and what it will do, in the place that it has where the phone can't do it. */
export function ActionAvecRappel({
  libelle,
  rappel,
  parle = `${libelle}. ${rappel}`,
  marque,
  pale = false,
  enCours = false,
  onPress,
}: Proprietes) {
  return (
    <Pressable
      role="button"
      aria-label={parle}
      aria-busy={enCours}
      disabled={enCours}
      onPress={onPress}
      style={styles.action}
    >
      <View style={styles.tete}>
        <Text style={[styles.libelle, pale && styles.pale]}>{libelle}</Text>
        {marque}
      </View>
      <Text style={styles.rappel}>{rappel}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  action: { justifyContent: 'center', minHeight: A_VENIR.hauteur },
  tete: { flexDirection: 'row', alignItems: 'center', gap: PORTES_DE_L_IA.ecartDuPoint },
  libelle: { ...TYPO.lienDeLaPhoto, flexShrink: 1, color: COULEURS.textePrincipal },
  // It can still be pressed, so it must still be read.
  pale: { color: COULEURS.texteSecondaire },
  rappel: { ...TYPO.detailLivre, color: COULEURS.texteSecondaire },
});
