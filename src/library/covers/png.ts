import { degonfler } from '../../phone/data/archive';
import { misBoutABout } from '../../phone/data/bytes';

/** Four bytes a pixel (red, green, blue, opacity), row after row from the top left. */
export interface ImageLue {
  largeur: number;
  hauteur: number;
  pixels: Uint8Array;
}

/** Line breaks, padding and the head of a data address don't count. */
export function octetsDepuisBase64(texte: string | null | undefined): Uint8Array {
  const signes = (texte ?? '').replace(/^data:[^,]*,/, '').replace(/[^A-Za-z0-9+/]/g, '');
  // A lone last sign holds less than a byte.
  const entiers = signes.length % 4 === 1 ? signes.slice(0, -1) : signes;
  return Uint8Array.from(atob(entiers), (lettre) => lettre.charCodeAt(0));
}

const SIGNATURE = [137, 80, 78, 71, 13, 10, 26, 10];

/** Bytes of a pixel, by colour type: plain colours, and colours with their opacity. */
const OCTETS_PAR_PIXEL: Readonly<Record<number, number>> = { 2: 3, 6: 4 };

interface Entete {
  largeur: number;
  hauteur: number;
  parPixel: number;
}

function lireLEntete(donnees: DataView): Entete | null {
  if (donnees.byteLength < 13) return null;
  const [profondeur, type, entrelacement] = [8, 9, 12].map((place) => donnees.getUint8(place));
  const parPixel = OCTETS_PAR_PIXEL[type!];
  if (profondeur !== 8 || entrelacement !== 0 || !parPixel) return null;
  return { largeur: donnees.getUint32(0), hauteur: donnees.getUint32(4), parPixel };
}

/** Reads the pictures that a phone makes itself, and answers null for any other: that is all a cover needs. */
export function lirePng(octets: Uint8Array): ImageLue | null {
  if (SIGNATURE.some((octet, place) => octets[place] !== octet)) return null;
  const vue = new DataView(octets.buffer, octets.byteOffset, octets.byteLength);
  let entete: Entete | null = null;
  const morceaux: Uint8Array[] = [];

  for (let ici = SIGNATURE.length; ici + 8 <= octets.length; ) {
    const longueur = vue.getUint32(ici);
    const type = String.fromCharCode(...octets.subarray(ici + 4, ici + 8));
    const donnees = octets.subarray(ici + 8, ici + 8 + longueur);
    if (type === 'IEND') break;
    if (type === 'IDAT') morceaux.push(donnees);
    if (type === 'IHDR') {
      entete = lireLEntete(new DataView(donnees.buffer, donnees.byteOffset, donnees.byteLength));
      if (!entete) return null;
    }
    ici += 12 + longueur;
  }
  if (!entete?.largeur || !entete.hauteur || morceaux.length === 0) return null;

  try {
    return defiltrer(degonfler(misBoutABout(morceaux)), entete);
  } catch {
    return null;
  }
}

/** What each filter adds to a byte, from the bytes on its left, above it, and above on the left. */
const FILTRES: readonly ((gauche: number, dessus: number, coin: number) => number)[] = [
  () => 0,
  (gauche) => gauche,
  (_, dessus) => dessus,
  (gauche, dessus) => (gauche + dessus) >> 1,
  paeth,
];

function paeth(gauche: number, dessus: number, coin: number): number {
  const estime = gauche + dessus - coin;
  const deGauche = Math.abs(estime - gauche);
  const deDessus = Math.abs(estime - dessus);
  const duCoin = Math.abs(estime - coin);
  if (deGauche <= deDessus && deGauche <= duCoin) return gauche;
  return deDessus <= duCoin ? dessus : coin;
}

function defiltrer(lignes: Uint8Array, { largeur, hauteur, parPixel }: Entete): ImageLue | null {
  const parLigne = largeur * parPixel;
  if (lignes.length < hauteur * (1 + parLigne)) return null;
  const pixels = new Uint8Array(largeur * hauteur * 4).fill(255);
  let dessus = new Uint8Array(parLigne);

  for (let y = 0; y < hauteur; y += 1) {
    const debut = y * (1 + parLigne);
    const filtre = FILTRES[lignes[debut]!];
    if (!filtre) return null;
    const ligne = lignes.slice(debut + 1, debut + 1 + parLigne);
    for (let x = 0; x < parLigne; x += 1) {
      const [gauche, coin] = x < parPixel ? [0, 0] : [ligne[x - parPixel]!, dessus[x - parPixel]!];
      ligne[x]! += filtre(gauche, dessus[x]!, coin);
      pixels[(y * largeur + Math.floor(x / parPixel)) * 4 + (x % parPixel)] = ligne[x]!;
    }
    dessus = ligne;
  }
  return { largeur, hauteur, pixels };
}
