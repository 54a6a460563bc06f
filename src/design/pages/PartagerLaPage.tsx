import { StyleSheet } from 'react-native';
import { ICONES } from '../icons/glyphs';
import { Icone } from '../icons/Icone';
import { Pressable } from '../pieces/Pressable';
import { MODIFIER } from '../tokens/controls';
import { EN_TETE } from '../tokens/spacing';

/** The action of a page header that has no other one. */
export function PartagerLaPage({ parle, onPress }: { parle: string; onPress: () => void }) {
  return (
    <Pressable role="button" aria-label={parle} onPress={onPress} style={styles.bouton}>
      <Icone role="partager" taille={MODIFIER.partager} cadre={MODIFIER.partager} trait={ICONES.trait.objet} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bouton: { width: EN_TETE.zoneOutil, height: EN_TETE.zoneOutil, alignItems: 'center', justifyContent: 'center' },
});
