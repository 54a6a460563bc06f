import { adresseDe, CACHE, ecrire, lireLesOctets } from '../data/files';

let fabriquees = 0;

/** The browser's half of the pictures: opened upright, drawn anew, kept with the cached files. */
export async function ouvrirLImage(adresse: string): Promise<ImageBitmap> {
  const fichier = adresse.startsWith('file:')
    ? new Blob([new Uint8Array(lireLesOctets(adresse))])
    : await (await fetch(adresse)).blob();
  return createImageBitmap(fichier);
}

export function nouvelleToile(largeur: number, hauteur: number): [HTMLCanvasElement, CanvasRenderingContext2D] {
  const toile = document.createElement('canvas');
  toile.width = largeur;
  toile.height = hauteur;
  return [toile, toile.getContext('2d')!];
}

export async function octetsDeLaToile(
  toile: HTMLCanvasElement,
  format: 'jpeg' | 'png',
  qualite = 1,
): Promise<Uint8Array> {
  const image = await new Promise<Blob | null>((repondre) => {
    toile.toBlob(repondre, `image/${format}`, qualite);
  });
  if (!image) throw new Error('This browser could not make the picture.');
  return new Uint8Array(await image.arrayBuffer());
}

/** The address of a new file in the cache folder. */
export function garderDansLeCache(octets: Uint8Array, format: 'jpeg' | 'png', debutDuNom = 'image'): string {
  fabriquees += 1;
  const nom = `${debutDuNom}-${Date.now().toString(36)}-${fabriquees}.${format === 'png' ? 'png' : 'jpg'}`;
  const adresse = adresseDe(CACHE, nom);
  ecrire(adresse, octets);
  return adresse;
}
