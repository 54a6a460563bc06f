import { declareAbsent, reponseDuBanc } from '../bench';
import { adresseDe, CACHE, ecrire, lireEnBase64, lireLesOctets } from '../data/files';
import type { ImageRefaite, ImageVoulue } from './image';

/** Node has nothing that opens a picture, unless a test does it. */
export function estLa(): boolean {
  return !declareAbsent('image') && reponseDuBanc('image') !== undefined;
}

let numero = 0;

export async function refaire(adresse: string, voulue: ImageVoulue): Promise<ImageRefaite> {
  const duBanc = reponseDuBanc('image');
  if (!duBanc) throw new Error('No pictures in a unit test.');
  numero += 1;
  const refaite = adresseDe(CACHE, `image-${numero}.${voulue.format}`);
  ecrire(refaite, duBanc(lireLesOctets(adresse), voulue));
  const taille = voulue.exacte ?? { largeur: 1, hauteur: 1 };
  return { adresse: refaite, ...taille, base64: voulue.base64 ? lireEnBase64(refaite) : undefined };
}
