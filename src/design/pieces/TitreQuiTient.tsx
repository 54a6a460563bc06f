import { type ComponentProps, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, type TextProps, useWindowDimensions } from 'react-native';
import { useTexteAgrandi } from '../controls/large-print';
import { partQuiTient } from '../rules/fitting';
import { Text } from './Text';

/** `onLayout` goes on what is as wide as the title's place, whatever the title's own length. */
export function usePartQuiTient(texte: string, corps: number, uneLigne: boolean) {
  const [largeur, setLargeur] = useState(0);
  const { fontScale: echelle } = useWindowDimensions();
  return {
    part: partQuiTient(texte, { largeur, corps, echelle, uneLigne }),
    onLayout: ({ nativeEvent }: LayoutChangeEvent) => setLargeur(nativeEvent.layout.width),
  };
}

type Proprietes = ComponentProps<typeof Text> & { children: string };

/**
 * A title in Literata that shrinks rather than lose its end or break a word; `adjustsFontSizeToFit` does nothing in a
 * browser. It has to fill its place: stretched in a column, or with `flex: 1` in a row.
 */
export function TitreQuiTient({ children, style, ...texte }: Proprietes) {
  const { fontSize = 0, lineHeight } = StyleSheet.flatten(style) ?? {};
  const { part, onLayout } = usePartQuiTient(children, fontSize, texte.numberOfLines === 1);
  const reduit = part < 1 && { fontSize: fontSize * part, lineHeight: lineHeight && lineHeight * part };
  return (
    <Text {...texte} onLayout={onLayout} style={[styles.titre, style, reduit]}>
      {children}
    </Text>
  );
}

/** In points, once the reader's size of the texts is taken out. */
const PAGE_ETROITE = 280;

/** The same for a smaller text, whose words only outgrow their place in large print, or sooner on a narrow phone. */
export function MotsEntiers(texte: TextProps & { children: string }) {
  const { width, fontScale } = useWindowDimensions();
  const aLEtroit = width < PAGE_ETROITE * fontScale && texte.numberOfLines !== 1;
  return useTexteAgrandi() || aLEtroit ? <TitreQuiTient {...texte} /> : <Text {...texte} />;
}

const styles = StyleSheet.create({
  // A browser would widen the place to the longest word.
  titre: { minWidth: 0 },
});
