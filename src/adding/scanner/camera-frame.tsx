import { type ReactNode, useContext } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Croix } from '../../design/controls/Croix';
import { useTexteAgrandi } from '../../design/controls/large-print';
import { SCAN_VIDE, SCANNER } from '../../design/layout/add-and-scan';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { ESPACES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';

interface ProprietesDeLaBarre {
  /** What the cross says. */
  fermer: string;
  onFermer: () => void;
  encre?: string;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** The top of a camera screen: the way out, and what stands beside it. */
export function BarreDeLAppareil({ fermer, onFermer, encre, style, children }: ProprietesDeLaBarre) {
  const haut = useContext(SafeAreaInsetsContext)?.top ?? 0;
  return (
    <View style={[styles.barre, { minHeight: haut + SCAN_VIDE.hauteurBarre, paddingTop: haut }, style]}>
      <Croix parle={fermer} dessin={SCAN_VIDE.dessinCroix} encre={encre} onPress={onFermer} />
      {children}
    </View>
  );
}

interface ProprietesDuMode<M> {
  /** What the choice is about. */
  parle: string;
  modes: readonly M[];
  choisi: M | undefined;
  eteint?: boolean;
  onChoisir: (mode: M) => void;
}

/** One book or several, in the top bar. */
export function ChoixDuMode<M extends { libelle: string; aide?: string }>({
  parle,
  modes,
  choisi,
  eteint = false,
  onChoisir,
}: ProprietesDuMode<M>) {
  return (
    <View role="radiogroup" aria-label={parle} style={[styles.modes, useTexteAgrandi() && styles.serres]}>
      {modes.map((mode) => (
        <Pressable
          key={mode.libelle}
          role="radio"
          aria-label={mode.aide}
          aria-checked={mode === choisi}
          disabled={eteint}
          onPress={() => onChoisir(mode)}
          style={styles.mode}
        >
          <Text style={[styles.mot, mode === choisi && styles.motChoisi]}>{mode.libelle}</Text>
          <View style={[styles.trait, mode === choisi && styles.traitChoisi]} />
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  barre: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: SCAN_VIDE.margeCroix,
    paddingRight: SCAN_VIDE.margeInterrupteur,
  },
  modes: { flexDirection: 'row', gap: SCAN_VIDE.ecartMots, paddingTop: SCAN_VIDE.remonteeInterrupteur },
  serres: { gap: ESPACES.petit },
  mode: {
    justifyContent: 'center',
    gap: SCAN_VIDE.ecartMotTrait,
    minHeight: SCANNER.zoneCroixSortie,
    paddingHorizontal: SCAN_VIDE.padMot,
  },
  mot: { ...TYPO.libelleBouton, color: SCAN_VIDE.gris },
  motChoisi: { color: SCAN_VIDE.encre },
  trait: { height: SCAN_VIDE.traitChoisi },
  traitChoisi: { backgroundColor: SCAN_VIDE.cuivre },
});
