import {
  laBriqueDImageEstLa,
  laLectureDePhotoEstPossible,
  lireUneImageDeTexte,
  type PhotoLue,
  SENS_D_UNE_ETAGERE,
} from '../../notebook/reading/image-text';
import { lireLaCouverture, lireLaPile } from '../../online/relay/doors';
import { reglageDuRelais } from '../../online/relay/session';
import type { AccesAuRelais, RaisonDuRelais } from '../../online/rules/relay-answers';
import { type ImageRefaite, refaire } from '../../phone/pictures/image';
import { jeterLaPhotoDuCache } from '../../store/files/photos-and-sounds';
import type { Refus } from '../../store/rules/records';
import { lectureDuTelephone } from '../rules/phone-spines';
import type { LectureDUnePhoto } from '../rules/pile-photos';

/** The longest side of a photo that is sent, in pixels. */
export const COTE_ENVOYE = 1568;

/** Piles and shelves are then read without a photo leaving. */
export function laLectureSurLeTelephone(): boolean {
  return laLectureDePhotoEstPossible();
}

// ---------------------------------------------------------------------------
// On the phone
// ---------------------------------------------------------------------------

export async function lireSurLeTelephone(photo: string): Promise<LectureDUnePhoto> {
  const lues: PhotoLue[] = [];
  try {
    // One after another: an open photo is heavy.
    for (const { degres } of SENS_D_UNE_ETAGERE) lues.push(await lireUneImageDeTexte(photo, { degres }));
  } catch {
    return { ok: false, raison: 'rien-lu', surLeTelephone: true };
  }
  return lectureDuTelephone(lues);
}

// ---------------------------------------------------------------------------
// Online
// ---------------------------------------------------------------------------

interface LectureEnLigne<L> {
  /** What left, in base 64; empty when nothing could be made ready. */
  image: string;
  lecture: L | Refus<RaisonDuRelais>;
}

/** Only the picture leaves, made anew: neither the place nor the date that a photo carries goes with it. */
function photoAEnvoyer(photo: string): Promise<ImageRefaite> {
  return refaire(photo, { auPlus: COTE_ENVOYE, format: 'jpeg', qualite: 0.85, base64: true });
}

async function faireLire<L>(
  photo: string,
  porte: (image: string, acces: AccesAuRelais) => Promise<L>,
): Promise<LectureEnLigne<L>> {
  const sansImage = (raison: RaisonDuRelais) => ({ image: '', lecture: { ok: false as const, raison } });
  if (!laBriqueDImageEstLa()) return sansImage('reglage');
  let prete: ImageRefaite;
  try {
    prete = await photoAEnvoyer(photo);
  } catch {
    return sansImage('rien-lu');
  }
  try {
    if (!prete.base64) return sansImage('reglage');
    return { image: prete.base64, lecture: await porte(prete.base64, await reglageDuRelais()) };
  } finally {
    jeterLaPhotoDuCache(prete.adresse);
  }
}

/** The title and the author on a cover. `vignette` shows the photo once its file is gone. */
export async function lireLaPhoto(photo: string) {
  const { image, lecture } = await faireLire(photo, lireLaCouverture);
  return { ...lecture, vignette: image && `data:image/jpeg;base64,${image}` };
}

/** The spines of a pile, or of the row of a shelf. */
export async function lireLaPhotoDeLaPile(photo: string) {
  return (await faireLire(photo, lireLaPile)).lecture;
}
