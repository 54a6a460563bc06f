import html2canvas from 'html2canvas';
import type { RefObject } from 'react';
import type { View } from 'react-native';
import { declareAbsent } from '../bench';
import { garderDansLeCache, nouvelleToile, octetsDeLaToile } from '../pictures/canvas';
import type { Taille } from '../types';
import { ecrireLesPointsDeSuspension } from './ellipsis';

export function estLa(): boolean {
  return !declareAbsent('capture');
}

/** The image is painted from a copy of the page, which is ready only once all that it holds has loaded. */
function resteHorsDeLaCopie(element: Element, vue: Element): boolean {
  if (!vue.contains(element)) return document.body.contains(element) && !element.contains(vue);
  return element.parentElement?.querySelector<HTMLImageElement>(':scope > img')?.complete === false;
}

export async function capturer(vue: RefObject<View | null>, pixels: Taille): Promise<string> {
  const dessin = vue.current as unknown as HTMLElement;
  const [toile] = nouvelleToile(pixels.largeur, pixels.hauteur);
  await html2canvas(dessin, {
    canvas: toile,
    scale: pixels.largeur / dessin.getBoundingClientRect().width,
    useCORS: true,
    logging: false,
    ignoreElements: (element) => resteHorsDeLaCopie(element, dessin),
    onclone: (_, copie) => ecrireLesPointsDeSuspension(copie),
  });
  return garderDansLeCache(await octetsDeLaToile(toile, 'png', 1), 'png', 'Pagelin');
}
