import { declareAbsent } from '../bench';
import { lireEnBase64 } from '../data/files';
import { garderDansLeCache, nouvelleToile, octetsDeLaToile, ouvrirLImage } from './canvas';
import type { ImageRefaite, ImageVoulue } from './image';

export function estLa(): boolean {
  return !declareAbsent('image');
}

export async function refaire(adresse: string, voulue: ImageVoulue): Promise<ImageRefaite> {
  const source = await ouvrirLImage(adresse);
  const angle = ((voulue.degres ?? 0) * Math.PI) / 180;
  const [cosinus, sinus] = [Math.abs(Math.cos(angle)), Math.abs(Math.sin(angle))];
  const tournee = {
    largeur: Math.round(source.width * cosinus + source.height * sinus),
    hauteur: Math.round(source.width * sinus + source.height * cosinus),
  };
  const reduction = Math.min(
    1,
    (voulue.auPlus ?? Number.POSITIVE_INFINITY) / Math.max(tournee.largeur, tournee.hauteur),
  );
  const taille = voulue.exacte ?? {
    largeur: Math.max(1, Math.round(tournee.largeur * reduction)),
    hauteur: Math.max(1, Math.round(tournee.hauteur * reduction)),
  };

  const [toile, dessin] = nouvelleToile(taille.largeur, taille.hauteur);
  dessin.imageSmoothingQuality = 'high';
  dessin.scale(taille.largeur / tournee.largeur, taille.hauteur / tournee.hauteur);
  dessin.translate(tournee.largeur / 2, tournee.hauteur / 2);
  dessin.rotate(angle);
  dessin.drawImage(source, -source.width / 2, -source.height / 2);
  source.close();

  const refaite = garderDansLeCache(await octetsDeLaToile(toile, voulue.format, voulue.qualite), voulue.format);
  return { adresse: refaite, ...taille, base64: voulue.base64 ? lireEnBase64(refaite) : undefined };
}
