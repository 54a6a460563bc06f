import type { ReactElement } from 'react';
import { Text, type TextProps } from 'react-native';

export type ProprietesDuTexteAMesurer = TextProps & {
  children: string;
  /** Each line with the space that ends it: joined, they are the text again. */
  onLignes: (lignes: string[]) => void;
};

/** A text that tells how it was broken into lines. */
export function TexteAMesurer({ onLignes, ...texte }: ProprietesDuTexteAMesurer): ReactElement {
  return <Text {...texte} onTextLayout={({ nativeEvent }) => onLignes(nativeEvent.lines.map(({ text }) => text))} />;
}
