import { supprimer } from '../data/files';
import { type ImageVoulue, refaire } from './image';

export const QUALITE_DES_CHOISIES = 0.8;

/** By its type, or the end of its name. A logo may stand on a clear ground, which a JPEG would turn black. */
export function formatDesChoisies(type: string): ImageVoulue['format'] {
  return /(?:png|webp|gif)$/i.test(type) ? 'png' : 'jpeg';
}

/**
 * Takes the place of a picture of the cache folder: the same one in its full size, without the details that it carries,
 * such as where it was taken. What the phone can't open stays as it is.
 */
export async function sansSesDetails(adresse: string): Promise<string> {
  let refaite: string;
  try {
    ({ adresse: refaite } = await refaire(adresse, {
      format: formatDesChoisies(adresse),
      qualite: QUALITE_DES_CHOISIES,
    }));
  } catch {
    return adresse;
  }
  try {
    supprimer(adresse);
  } catch {
    // The phone empties that folder by itself.
  }
  return refaite;
}
