import type { ReactNode, RefObject } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { CARTES_DE_LA_CARTOGRAPHIE } from '../../design/layout/statistics';
import { capturer, estLa as leCaptureurEstLa } from '../../phone/sharing/capture';
import { demanderLeDroit, estLa as laPhotothequeEstLa, ranger } from '../../phone/sharing/photo-library';
import { estLa as lePartageEstLa, partagerLeFichier } from '../../phone/sharing/share';
import type { FormatDImage } from '../rules/share-words';

export type Vue = RefObject<View | null>;

/** `panne` is the reason that a sentence is made of. */
export type Fait = { fait: true } | { panne: 'partageIndisponible' | 'sansPhotos' | 'accesRefuse' };

/** The card as a PNG, for a moment. Throws when it can't be made. */
export async function photographier(vue: Vue, format: FormatDImage): Promise<string> {
  if (!leCaptureurEstLa()) throw Object.assign(new Error('sansPhotographe'), { panne: 'sansPhotographe' });
  const { largeur, formats } = CARTES_DE_LA_CARTOGRAPHIE;
  return capturer(vue, { largeur, hauteur: formats[format].hauteur });
}

/** Nothing tells what the reader then does with it. */
export async function donnerAuTelephone(vue: Vue, format: FormatDImage): Promise<Fait> {
  const image = await photographier(vue, format);
  if (!(await lePartageEstLa())) return { panne: 'partageIndisponible' };
  await partagerLeFichier(image, { type: 'image/png' });
  return { fait: true };
}

/** One after another: several at once would take too much memory. */
export async function rangerDansLesPhotos(vues: readonly Vue[], format: FormatDImage): Promise<Fait> {
  if (!laPhotothequeEstLa()) return { panne: 'sansPhotos' };
  if (!(await demanderLeDroit())) return { panne: 'accesRefuse' };
  for (const vue of vues) await ranger(await photographier(vue, format));
  return { fait: true };
}

/** Holds what is drawn to be captured, and never seen. On a computer's screen a card is wider than a narrow window. */
export function HorsChamp({ children }: { children: ReactNode }) {
  const { width } = useWindowDimensions();
  return (
    <View aria-hidden style={[styles.horsChamp, { left: -width - CARTES_DE_LA_CARTOGRAPHIE.largeur }]}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ horsChamp: { position: 'absolute', top: 0, pointerEvents: 'none' } });
