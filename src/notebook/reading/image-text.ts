import { type ImageRefaite, estLa as laBriqueDImageEstLa, refaire } from '../../phone/pictures/image';
import { estLa as laLectureDeTexteEstLa, reconnaitre } from '../../phone/pictures/text-recognition';
import type { Taille } from '../../phone/types';
import { jeterLaPhotoDuCache } from '../../store/files/photos-and-sounds';
import { type ResumeDeLecture, resumeDeLaLecture } from '../rules/page-text';

export { laBriqueDImageEstLa, laLectureDeTexteEstLa };

/** A spine reads upward or downward: its photo is read upright and on both sides. */
export const SENS_D_UNE_ETAGERE = [
  { nom: 'droite', degres: 0 },
  { nom: 'quart à gauche', degres: -90 },
  { nom: 'quart à droite', degres: 90 },
] as const;

/** One picture, as the phone read it. */
export interface PhotoLue extends Taille {
  /** Time that the reading took, in ms. */
  duree: number;
  resume: ResumeDeLecture;
}

export function laLectureDePhotoEstPossible(): boolean {
  return laLectureDeTexteEstLa() && laBriqueDImageEstLa();
}

/** A copy in the cache folder, which the caller deletes. */
export async function refaireLImage(adresse: string, degres = 0): Promise<ImageRefaite> {
  if (!laBriqueDImageEstLa()) throw new Error('la brique d’image manque');
  return refaire(adresse, { degres, format: 'jpeg', qualite: 0.95 });
}

export async function lireUneImage({ adresse, largeur, hauteur }: ImageRefaite): Promise<PhotoLue> {
  if (!laLectureDeTexteEstLa()) throw new Error('la brique de lecture manque');
  const debut = Date.now();
  const lecture = await reconnaitre(adresse);
  return { largeur, hauteur, duree: Date.now() - debut, resume: resumeDeLaLecture(lecture) };
}

/** Reads the text of a picture on the phone itself. Fails when the phone can't; the picture stays. */
export async function lireUneImageDeTexte(adresse: string, { degres = 0 } = {}): Promise<PhotoLue> {
  const copie = await refaireLImage(adresse, degres);
  try {
    return await lireUneImage(copie);
  } finally {
    jeterLaPhotoDuCache(copie.adresse);
  }
}
