import { type ReactNode, useContext } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { SCAN_VIDE } from '../../design/layout/add-and-scan';
import { decalageDuHaut } from '../../design/pages/page-frame';
import { Croix } from './shared-pieces';

/** Height of the phone's status bar. */
function useBarreDEtat(): number {
  return useContext(SafeAreaInsetsContext)?.top ?? 0;
}

/** For a screen that fills the phone up to its very top, where the app's pages begin a little lower. */
export function usePleinEcran(): ViewStyle {
  return { marginTop: -decalageDuHaut(useBarreDEtat()) };
}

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
  const haut = useBarreDEtat();
  return (
    <View style={[styles.barre, { minHeight: haut + SCAN_VIDE.hauteurBarre, paddingTop: haut }, style]}>
      <Croix parle={fermer} dessin={SCAN_VIDE.dessinCroix} encre={encre} onPress={onFermer} />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  barre: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: SCAN_VIDE.margeCroix,
    paddingRight: SCAN_VIDE.margeInterrupteur,
  },
});
