import { type TextStyle, useWindowDimensions } from 'react-native';

const TEXTE_AGRANDI = 1.45;

/** Points. */
const LARGEUR_ORDINAIRE = 360;

/** How many times larger than usual the texts are for the screen: a narrower one is full sooner. */
export function useGrossissement(): number {
  const { fontScale, width } = useWindowDimensions();
  return fontScale * Math.max(1, LARGEUR_ORDINAIRE / width);
}

/** Whether the reader enlarges texts so much that what stood side by side no longer does. */
export const useTexteAgrandi = () => useGrossissement() >= TEXTE_AGRANDI;

/** How many lines a text may take: as many as it needs, once it is enlarged. */
export function useLignesAuPlus(lignes: number): number | undefined {
  return useTexteAgrandi() ? undefined : lignes;
}

/** For the letters of a drawing, with `allowFontScaling` off: a browser too leaves them as large as they are drawn. */
export const DESSINE = { textSizeAdjust: '100%' } as TextStyle;
