import { type ReactNode, useContext, useEffect, useState } from 'react';
import { Animated, KeyboardAvoidingView, StyleSheet, useWindowDimensions } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { FenetreEntiere } from '../../design/controls/FenetreEntiere';
import { useApparition } from '../../design/controls/motion';
import { useLecteurOccupe } from '../../design/controls/reader-busy';
import { MOUVEMENT } from '../../design/tokens/controls';

interface Proprietes {
  /** Names the window to a screen reader. */
  parle: string;
  fond: string;
  /** The phone's back button. */
  onRetour: () => void;
  children: ReactNode;
}

/** Slides over the whole app, tab bar included, so that nothing but its own buttons leads away from what is being made. */
export function FenetreDEcriture({ visible, ...fenetre }: Proprietes & { visible: boolean }) {
  // It leaves at once, with what it held: no other window has to wait for it.
  return visible && <Ouverte {...fenetre} />;
}

function Ouverte({ parle, fond, onRetour, children }: Proprietes) {
  // Asked for once it is drawn: what is visible from the start doesn't slide in.
  const [demandee, setDemandee] = useState(false);
  useEffect(() => setDemandee(true), []);
  // The window itself says so too late: the link that opened the app would lead away from a text that came back.
  useLecteurOccupe(true);
  const { monte, progres, reduit } = useApparition(demandee, MOUVEMENT.feuille, { fenetre: true });
  const haut = useContext(SafeAreaInsetsContext)?.top ?? 0;
  const ecran = useWindowDimensions().height;
  if (!monte) return null;

  const entree = reduit
    ? { opacity: progres }
    : { transform: [{ translateY: progres.interpolate({ inputRange: [0, 1], outputRange: [ecran, 0] }) }] };
  return (
    <FenetreEntiere aria-label={parle} onRequestClose={onRetour}>
      <Animated.View style={[styles.plein, { backgroundColor: fond, paddingTop: haut }, entree]}>
        <KeyboardAvoidingView behavior="padding" style={styles.plein}>
          {children}
        </KeyboardAvoidingView>
      </Animated.View>
    </FenetreEntiere>
  );
}

const styles = StyleSheet.create({
  plein: { flex: 1 },
});
