import type { ImageRef, ImageResult, SaveOptions } from 'expo-image-manipulator';
import { lireUnePartie, supprimer, taille } from '../data/files';

/** The marker that ends a JPEG, and the chunk that ends a PNG. */
const FINS = { jpeg: [0xff, 0xd9], png: [0x49, 0x45, 0x4e, 0x44, 0xae, 0x42, 0x60, 0x82] };

function estEntiere(adresse: string, fin: readonly number[]): boolean {
  const lue = lireUnePartie(adresse, Math.max(0, taille(adresse) - fin.length), fin.length);
  return lue.length === fin.length && fin.every((octet, rang) => octet === lue[rang]);
}

/**
 * A new file in the cache folder. On a full disk Android writes what fits of a picture and doesn't say so: nothing then
 * stays of it, and this fails.
 */
export async function enregistrerEnEntier(image: ImageRef, options: SaveOptions): Promise<ImageResult> {
  const enregistree = await image.saveAsync(options);
  // A text that comes back is whole, whatever became of its file.
  if (options.base64 || estEntiere(enregistree.uri, FINS[options.format === 'png' ? 'png' : 'jpeg'])) {
    return enregistree;
  }
  supprimer(enregistree.uri);
  throw new Error('The phone has no room for the whole picture.');
}
