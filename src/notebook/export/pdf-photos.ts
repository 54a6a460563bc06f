import { souffler } from '../../phone/breathe';
import { lireEnBase64, taille } from '../../phone/data/files';
import { refaire } from '../../phone/pictures/image';
import { jeterLesPhotos, leFichierEstLa } from '../../store/files/photos-and-sounds';

/** The longest side, in pixels: from a sharp print, by a page that can still be read, down to what shows something. */
const COTE = { net: 1080, lisible: 800, auMoins: 48 } as const;
const QUALITE = 0.7;

/** A trace's photo. */
export interface PhotoAImprimer {
  id: string;
  photo: string;
}

interface Copie {
  adresse: string;
  cote: number;
  /** As a text, in which four letters hold three bytes. */
  poids: number;
}

const formatDe = (photo: string) => (/\.png$/i.test(photo) ? 'png' : 'jpeg');

/** An address that holds the picture itself. */
export const imageDansLaPage = (photo: string, contenu: string) => `data:image/${formatDe(photo)};base64,${contenu}`;

const copieDe = (adresse: string, cote: number): Copie => ({
  adresse,
  cote,
  poids: 4 * Math.ceil(taille(adresse) / 3),
});

/** What each may weigh for all to fit: light photos leave what they don't need to the others. */
function partDeChacune(poids: readonly number[], place: number): number {
  const duPlusLeger = [...poids].sort((a, b) => a - b);
  let reste = place;
  for (const [rang, un] of duPlusLeger.entries()) {
    const part = Math.floor(reste / (poids.length - rang));
    if (un > part) return part;
    reste -= un;
  }
  return Number.POSITIVE_INFINITY;
}

/**
 * The pictures of a page, by trace, in so many bytes together. One that isn't among them is gone, can't be read, or
 * can't be made light enough. `petites`: for all to fit, some became too small to be read.
 */
export async function photosPourLePdf(
  photos: readonly PhotoAImprimer[],
  place: number,
): Promise<{ images: Map<string, string>; petites: boolean }> {
  const temporaires: string[] = [];
  const reduire = async (photo: string, auPlus: number): Promise<Copie> => {
    const { adresse, largeur, hauteur } = await refaire(photo, { auPlus, qualite: QUALITE, format: formatDe(photo) });
    temporaires.push(adresse);
    return copieDe(adresse, Math.max(largeur, hauteur));
  };

  /** From the first copy: the photo itself is slow to open. */
  const alleger = async (premiere: Copie, auPlus: number): Promise<Copie> => {
    let copie = premiere;
    while (copie.poids > auPlus) {
      const cote = Math.floor(copie.cote * Math.sqrt((0.95 * auPlus) / copie.poids));
      if (cote < COTE.auMoins) throw new Error(`Too heavy to be printed: ${premiere.adresse}`);
      copie = await reduire(premiere.adresse, cote);
    }
    return copie;
  };

  const images = new Map<string, string>();
  let petites = false;
  try {
    const copies: (PhotoAImprimer & { copie: Copie })[] = [];
    for (const { id, photo } of photos) {
      if (!leFichierEstLa(photo)) continue;
      // One that the phone can't make smaller goes as it is.
      const copie = await reduire(photo, COTE.net).catch(() => copieDe(photo, COTE.net));
      copies.push({ id, photo, copie });
    }
    const part = partDeChacune(
      copies.map(({ copie }) => copie.poids),
      place,
    );
    for (const { id, photo, copie } of copies) {
      try {
        const allegee = await alleger(copie, part);
        images.set(id, imageDansLaPage(photo, lireEnBase64(allegee.adresse)));
        petites ||= allegee !== copie && allegee.cote < COTE.lisible;
      } catch {
        // The page leaves its place empty, and the reader is told.
      }
      await souffler();
    }
  } finally {
    jeterLesPhotos(temporaires);
  }
  return { images, petites };
}
