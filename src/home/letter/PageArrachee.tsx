import { type ReactNode, useMemo, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { ACCUEIL } from '../../design/layout/home';
import { DessinAvecOmbre } from './DessinAvecOmbre';
import { cheminDeLaPageArrachee, dechirureDeLaTrace } from './torn-page';

const { trace } = ACCUEIL;

interface Proprietes {
  /** The same text gives the same tear. */
  graine: string | null;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** A sheet torn at the top and at the bottom, under what it holds. */
export function PageArrachee({ graine, style, children }: Proprietes) {
  const [largeur, setLargeur] = useState(0);
  const [hauteur, setHauteur] = useState(0);
  const chemin = useMemo(
    () => cheminDeLaPageArrachee(dechirureDeLaTrace(graine), largeur, hauteur),
    [graine, largeur, hauteur],
  );
  return (
    <View
      onLayout={({ nativeEvent: { layout } }) => {
        setLargeur(layout.width);
        setHauteur(layout.height);
      }}
      style={[styles.page, style]}
    >
      {chemin !== '' && (
        <DessinAvecOmbre
          {...{ largeur, hauteur, chemin }}
          fond={trace.papier}
          contour={trace.contour}
          couches={trace.ombre.couches}
        />
      )}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {
    width: trace.largeur,
    marginLeft: trace.decalage,
    minHeight: trace.hauteurMin,
    transform: [{ rotate: trace.inclinaison }],
  },
});
