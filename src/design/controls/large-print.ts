import { type TextStyle, useWindowDimensions } from 'react-native';

const TEXTE_AGRANDI = 1.5;

/** Whether the reader enlarges texts so much that what stood side by side no longer does. */
export function useTexteAgrandi(): boolean {
  return useWindowDimensions().fontScale >= TEXTE_AGRANDI;
}

/** How many lines a text may take: as many as it needs, once it is enlarged. */
export function useLignesAuPlus(lignes: number): number | undefined {
  return useTexteAgrandi() ? undefined : lignes;
}

/** For the letters of a drawing, with `allowFontScaling` off: a browser too leaves them as large as they are drawn. */
export const DESSINE = { textSizeAdjust: '100%' } as TextStyle;
