import { createContext, type ReactNode, type RefObject, useContext, useRef, useState } from 'react';
import { PanResponder, ScrollView, type StyleProp, View, type ViewStyle } from 'react-native';
import { TIRE_AU_DOIGT } from '../../design/controls/motion';
import { AJOUT } from '../../design/layout/add-and-scan';

/** True while a finger pulls a scrolled list back down: it doesn't mean to leave. */
const TireUneListe = createContext<RefObject<boolean>>({ current: false });

interface Proprietes {
  /** The finger has gone down far enough, wherever it started. */
  onFermer: () => void;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

export function EcranABalayer({ onFermer, style, children }: Proprietes) {
  const tireUneListe = useRef(false);
  const fermer = useRef(onFermer);
  fermer.current = onFermer;
  const [{ panHandlers }] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponder: (_, { dx, dy }) =>
        !tireUneListe.current && dy > AJOUT.debutGlissement && dy > Math.abs(dx),
      onPanResponderRelease: (_, { dy }) => {
        if (dy > AJOUT.seuilFermeture) fermer.current();
      },
    }),
  );
  return (
    <View {...panHandlers} style={[TIRE_AU_DOIGT, style]}>
      <TireUneListe value={tireUneListe}>{children}</TireUneListe>
    </View>
  );
}

/** A list on such a screen: once it is scrolled, pulling it down shows its top again. */
export function ListeABalayer({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  const tiree = useContext(TireUneListe);
  const defile = useRef(false);
  const lacher = () => {
    tiree.current = false;
  };
  return (
    <View
      onTouchStart={() => {
        tiree.current = defile.current;
      }}
      onTouchEnd={lacher}
      onTouchCancel={lacher}
      style={[{ flexShrink: 1 }, style]}
    >
      <ScrollView
        keyboardShouldPersistTaps="handled"
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => {
          defile.current = nativeEvent.contentOffset.y > 0;
        }}
      >
        {children}
      </ScrollView>
    </View>
  );
}
