import { isRunningInExpoGo } from 'expo';
import type { RefObject } from 'react';
import { PixelRatio, Platform, TurboModuleRegistry, type View } from 'react-native';
import { ramenerDansLeCache } from '../into-cache';
import type { Taille } from '../types';

/** Expo Go writes the picture where the app may not read it. */
export function estLa(): boolean {
  return !isRunningInExpoGo() && TurboModuleRegistry.get('RNViewShot') !== null;
}

/**
 * A PNG in the cache folder, of exactly this size in pixels. The view needs `collapsable={false}`, and each of its
 * photos must have loaded or failed before.
 */
export async function capturer(vue: RefObject<View | null>, pixels: Taille): Promise<string> {
  const { captureRef }: typeof import('react-native-view-shot') = require('react-native-view-shot');
  // An iPhone counts in points, and without a size both round as they like.
  const echelle = Platform.OS === 'ios' ? PixelRatio.get() : 1;
  const image = await captureRef(vue, {
    format: 'png',
    quality: 1,
    result: 'tmpfile',
    fileName: 'Pagelin',
    useRenderInContext: true,
    width: pixels.largeur / echelle,
    height: pixels.hauteur / echelle,
  });
  return ramenerDansLeCache(image, 'Pagelin', '.png');
}
