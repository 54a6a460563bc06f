import { reponseDuBanc } from '../bench';
import { garderDansLeCache, nouvelleToile, octetsDeLaToile } from './canvas';

/** Nothing when the reader closes the browser's dialog. */
function demanderUnFichier(appareil: boolean): Promise<File | null> {
  const champ = document.createElement('input');
  champ.type = 'file';
  champ.accept = 'image/*';
  if (appareil) champ.capture = 'user';
  return new Promise((repondre) => {
    champ.addEventListener('change', () => repondre(champ.files?.[0] ?? null));
    champ.addEventListener('cancel', () => repondre(null));
    champ.click();
  });
}

/** A browser has no cropping step: the middle of the picture is kept. */
async function milieuAuCarre(fichier: File): Promise<string> {
  const image = await createImageBitmap(fichier);
  const cote = Math.min(image.width, image.height);
  const [toile, dessin] = nouvelleToile(cote, cote);
  dessin.drawImage(image, (cote - image.width) / 2, (cote - image.height) / 2);
  image.close();
  return garderDansLeCache(await octetsDeLaToile(toile, 'jpeg', 0.8), 'jpeg');
}

async function obtenir(carre: boolean, appareil: boolean): Promise<string> {
  const duBanc = reponseDuBanc('picture-picker');
  if (duBanc !== undefined) return duBanc;
  try {
    const fichier = await demanderUnFichier(appareil);
    if (!fichier) return '';
    if (carre) return await milieuAuCarre(fichier);
    return garderDansLeCache(
      new Uint8Array(await fichier.arrayBuffer()),
      fichier.type === 'image/png' ? 'png' : 'jpeg',
    );
  } catch {
    return '';
  }
}

export function choisir(carre: boolean): Promise<string> {
  return obtenir(carre, false);
}

export async function prendreAuCarre(): Promise<{ adresse: string; refusee: boolean }> {
  if (reponseDuBanc('camera') === 'refuse') return { adresse: '', refusee: true };
  return { adresse: await obtenir(true, true), refusee: false };
}
