import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Icone } from '../icons/Icone';
import { Pressable } from '../pieces/Pressable';
import { COULEURS } from '../tokens/colours';
import { EN_TETE } from '../tokens/spacing';

interface ProprietesDeLaCroix {
  parle: string;
  /** Size of the drawn cross, in a zone that a finger finds. */
  dessin: number;
  encre?: string;
  eteinte?: boolean;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

export function Croix({
  parle,
  dessin,
  encre = COULEURS.textePrincipal,
  eteinte = false,
  onPress,
  style,
}: ProprietesDeLaCroix) {
  return (
    <Pressable role="button" aria-label={parle} disabled={eteinte} onPress={onPress} style={[styles.croix, style]}>
      <Icone role="fermer" couleur={eteinte ? COULEURS.pictoEteint : encre} taille={dessin} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  croix: {
    alignItems: 'center',
    justifyContent: 'center',
    width: EN_TETE.zoneTactile,
    height: EN_TETE.zoneTactile,
  },
});
