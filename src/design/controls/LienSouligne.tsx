import { StyleSheet } from 'react-native';
import { Pressable } from '../pieces/Pressable';
import { Text } from '../pieces/Text';
import { ROLES, SOULIGNEMENT_LIEN } from '../tokens/roles';
import { EN_TETE } from '../tokens/spacing';
import { TYPO } from '../tokens/type';

interface ProprietesDuLien {
  libelle: string;
  parle?: string;
  onPress: () => void;
}

export function LienSouligne({ libelle, parle = libelle, onPress }: ProprietesDuLien) {
  return (
    <Pressable role="button" aria-label={parle} onPress={onPress} style={styles.lien}>
      <Text style={styles.texteDuLien}>{libelle}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  lien: { alignSelf: 'flex-start', justifyContent: 'center', maxWidth: '100%', minHeight: EN_TETE.zoneTactile },
  texteDuLien: { ...TYPO.lienDeLaPile, ...SOULIGNEMENT_LIEN, color: ROLES.lien },
});
