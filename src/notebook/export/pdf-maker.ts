import { FACES } from '../../design/tokens/font-files';
import { POLICES } from '../../design/tokens/type';
import { enOctets } from '../../phone/data/archive';
import { adresseDe, CACHE, deplacer, taille } from '../../phone/data/files';
import { enBase64 } from '../../phone/device/fonts';
import { estLa, imprimer } from '../../phone/sharing/pdf';
import { PAGE_A4 } from '../rules/notebook-page';

export const lePdfEstPossible = estLa;

/**
 * Android loads the page in base 64, of which it takes 20 MiB, or 15.5 MB of page. It drops a larger one without a word,
 * and prints a blank.
 */
export const OCTETS_D_UNE_PAGE = 15_000_000;

/** Not its letters: an accent weighs two bytes, a French apostrophe three. */
export const octetsDeLaPage = (html: string): number => enOctets(html).length;

const FACES_DU_PDF = [
  [POLICES.lecture400, 'Literata', 400, 'normal'],
  [POLICES.titre400Italique, 'Literata', 400, 'italic'],
  [POLICES.titre500, 'Literata', 500, 'normal'],
  [POLICES.marque600Italique, 'Literata', 600, 'italic'],
  [POLICES.texte400, 'Karla', 400, 'normal'],
  [POLICES.texte600, 'Karla', 600, 'normal'],
] as const;

async function regleDeLaFace([police, famille, graisse, style]: (typeof FACES_DU_PDF)[number]): Promise<string> {
  try {
    const source = `url(data:font/ttf;base64,${await enBase64(FACES[police])}) format('truetype')`;
    return `@font-face { font-family: '${famille}'; font-weight: ${graisse}; font-style: ${style}; src: ${source} }`;
  } catch {
    // The page is still worth having in another typeface.
    return '';
  }
}

let polices: Promise<string> | undefined;

/** The printer knows nothing of the app's typefaces: the page carries them. They are read once. */
export function policesPourLePdf(): Promise<string> {
  polices ??= Promise.all(FACES_DU_PDF.map(regleDeLaFace)).then((regles) => regles.filter(Boolean).join('\n'));
  return polices;
}

/** Into the cache folder, in place of a file of that name. Null for a page too heavy to print. `duree` in milliseconds. */
export async function fabriquerUnPdf(
  html: string,
  nom: string,
): Promise<{ uri: string; octets: number; duree: number } | null> {
  if (!lePdfEstPossible() || octetsDeLaPage(html) > OCTETS_D_UNE_PAGE) return null;
  const debut = Date.now();
  const imprime = await imprimer(html, PAGE_A4);
  if (!imprime) return null;
  const uri = adresseDe(CACHE, nom);
  deplacer(imprime, uri);
  return { uri, octets: taille(uri), duree: Date.now() - debut };
}
