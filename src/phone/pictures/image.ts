import { requireOptionalNativeModule } from 'expo';
import type { Taille } from '../types';
import { enregistrerEnEntier } from './whole-picture';

export interface ImageVoulue {
  /** The longest side, in pixels; a smaller image stays as it is. */
  auPlus?: number;
  /** In pixels, whatever the proportions. */
  exacte?: Taille;
  /** Clockwise. */
  degres?: number;
  format: 'jpeg' | 'png';
  /** From 0 to 1, for a JPEG. */
  qualite?: number;
  base64?: boolean;
}

export interface ImageRefaite extends Taille {
  adresse: string;
  base64?: string;
}

/** Loaded when needed: it throws at import where its native half is missing. */
function chargerLaBriqueDImage(): typeof import('expo-image-manipulator') {
  return require('expo-image-manipulator');
}

export function estLa(): boolean {
  return requireOptionalNativeModule('ExpoImageManipulator') !== null;
}

/** The phone works out the other side itself, and would enlarge a small image if it were asked to. */
function cotesARetailler(image: { width: number; height: number }, { exacte, auPlus }: ImageVoulue) {
  if (exacte) return { width: exacte.largeur, height: exacte.hauteur };
  if (auPlus === undefined || Math.max(image.width, image.height) <= auPlus) return null;
  return image.width >= image.height ? { width: auPlus } : { height: auPlus };
}

/**
 * A new file in the cache folder, without the place, the date and the other details that a photo carries.
 * A photo weighs about 50 MB while it is open: one at a time.
 */
export async function refaire(adresse: string, voulue: ImageVoulue): Promise<ImageRefaite> {
  const { ImageManipulator, SaveFormat } = chargerLaBriqueDImage();
  const travail = ImageManipulator.manipulate(adresse);
  try {
    if (voulue.degres) travail.rotate(voulue.degres);
    let image = await travail.renderAsync();
    try {
      const cotes = cotesARetailler(image, voulue);
      if (cotes) {
        image.release();
        image = await travail.resize(cotes).renderAsync();
      }
      const refaite = await enregistrerEnEntier(image, {
        format: voulue.format === 'png' ? SaveFormat.PNG : SaveFormat.JPEG,
        compress: voulue.qualite ?? 1,
        base64: voulue.base64 ?? false,
      });
      return { adresse: refaite.uri, largeur: refaite.width, hauteur: refaite.height, base64: refaite.base64 };
    } finally {
      image.release();
    }
  } finally {
    travail.release();
  }
}
