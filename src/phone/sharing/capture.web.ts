import type { RefObject } from 'react';
import type { View } from 'react-native';
import { captureRef } from 'react-native-view-shot';
import { declareAbsent } from '../bench';
import { garderDansLeCache } from '../pictures/canvas';
import type { Taille } from '../types';

export function estLa(): boolean {
  return !declareAbsent('capture');
}

export async function capturer(vue: RefObject<View | null>, pixels: Taille): Promise<string> {
  const image = await captureRef(vue, {
    format: 'png',
    quality: 1,
    result: 'data-uri',
    width: pixels.largeur,
    height: pixels.hauteur,
  });
  return garderDansLeCache(new Uint8Array(await (await fetch(image)).arrayBuffer()), 'png', 'Pagelin');
}
