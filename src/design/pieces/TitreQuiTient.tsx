import { type ComponentProps, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, type TextProps, useWindowDimensions } from 'react-native';
import { useTexteAgrandi } from '../controls/large-print';
import { partQuiTient } from '../rules/fitting';
import { Text } from './Text';

/**
 * `onLayout` goes on what is as wide as the title's place, whatever the title's own length. Whoever knows that width
 * beforehand saves a second drawing.
 */
export function usePartQuiTient(texte: string, corps: number, uneLigne: boolean, connue?: number) {
  const [mesuree, setMesuree] = useState(0);
  const { fontScale: echelle } = useWindowDimensions();
  return {
    part: partQuiTient(texte, { largeur: connue ?? mesuree, corps, echelle, uneLigne }),
    onLayout: connue ? undefined : ({ nativeEvent }: LayoutChangeEvent) => setMesuree(nativeEvent.layout.width),
  };
}

type Proprietes = ComponentProps<typeof Text> & { children: string; largeur?: number };

/**
 * A title in Literata that shrinks rather than lose its end or break a word; `adjustsFontSizeToFit` does nothing in a
 * browser. It has to fill its place: stretched in a column, or with `flex: 1` in a row.
 */
export function TitreQuiTient({ children, style, largeur, ...texte }: Proprietes) {
  const { fontSize = 0, lineHeight } = StyleSheet.flatten(style) ?? {};
  const { part, onLayout } = usePartQuiTient(children, fontSize, texte.numberOfLines === 1, largeur);
  const reduit = part < 1 && { fontSize: fontSize * part, lineHeight: lineHeight && lineHeight * part };
  return (
    <Text {...texte} onLayout={onLayout} style={[styles.titre, style, reduit]}>
      {children}
    </Text>
  );
}

/** In points, once the reader's size of the texts is taken out. */
const PAGE_ETROITE = 280;

/**
 * The same for a smaller text, whose words only outgrow their place in large print, or sooner on a narrow phone. In a
 * place that is narrow by itself, whose `largeur` is given, they may do so at any size.
 */
export function MotsEntiers({ largeur, ...texte }: TextProps & { children: string; largeur?: number }) {
  const { width, fontScale } = useWindowDimensions();
  const aLEtroit = (largeur !== undefined || width < PAGE_ETROITE * fontScale) && texte.numberOfLines !== 1;
  return useTexteAgrandi() || aLEtroit ? <TitreQuiTient {...texte} largeur={largeur} /> : <Text {...texte} />;
}

const styles = StyleSheet.create({
  // A browser would widen the place to the longest word.
  titre: { minWidth: 0 },
});
