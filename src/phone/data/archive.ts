import { Deflate, Inflate, strFromU8, strToU8, unzlibSync, zipSync } from 'fflate';
import { souffler } from '../breathe';
import { misBoutABout } from './bytes';
import { ecrireParMorceaux, lireLesOctets, lireUnePartie, supprimer, taille } from './files';

export type Entree = { nom: string; contenu: Uint8Array | { fichier: string }; comprimee: boolean };

export interface Archive {
  /** In the order of the archive. */
  noms: string[];
  /** What an entry says it weighs once unpacked; reading it never gives more. */
  taille(nom: string): number;
  lire(nom: string): Uint8Array;
}

/**
 * Sizes, positions and counts are written in four and two bytes. These tell that the true one didn't fit, and stands in
 * eight bytes elsewhere: after the name of an entry, or before the end.
 */
const SUR_HUIT_OCTETS = { octets: 0xffff_ffff, entrees: 0xffff };

const LONGUEUR_DE_LA_FIN = 22;
const LONGUEUR_DE_LA_GRANDE_FIN = 56;
const LONGUEUR_DU_RENVOI = 20;
const LONGUEUR_D_UNE_FICHE = 46;
const LONGUEUR_D_UNE_TETE = 30;
const MARQUE_DE_LA_FIN = 0x0605_4b50;
const MARQUE_DE_LA_GRANDE_FIN = 0x0606_4b50;
const MARQUE_DU_RENVOI = 0x0706_4b50;
const MARQUE_D_UNE_FICHE = 0x0201_4b50;
const MARQUE_D_UNE_TETE = 0x0403_4b50;
const MARQUE_DES_GRANDS_NOMBRES = 1;

/** The version of the format that a program must know to read the eight bytes. */
const VERSION_DES_GRANDS_NOMBRES = 45;

const vueSur = (octets: Uint8Array) => new DataView(octets.buffer, octets.byteOffset, octets.byteLength);

const lireSurHuitOctets = (vue: DataView, ici: number) =>
  vue.getUint32(ici, true) + vue.getUint32(ici + 4, true) * 2 ** 32;

function ecrireSurHuitOctets(vue: DataView, ici: number, nombre: number): void {
  vue.setUint32(ici, nombre % 2 ** 32, true);
  vue.setUint32(ici + 4, Math.floor(nombre / 2 ** 32), true);
}

/**
 * Writes a zip archive, one file in memory at a time, and answers the files left out because they couldn't be read.
 * The page goes on meanwhile. An entry is packed before it is written, so that its sizes stand before its content:
 * several readers ask for that.
 * `loin`: the first position that four bytes don't hold. Archives that stay below it are read by any program.
 */
export async function ecrireUneArchive(
  adresse: string,
  entrees: readonly Entree[],
  loin = SUR_HUIT_OCTETS.octets,
): Promise<string[]> {
  const illisibles: string[] = [];
  const fiches: Uint8Array[] = [];
  let position = 0;
  const sortie = ecrireParMorceaux(adresse);
  try {
    for (const { nom, contenu, comprimee } of entrees) {
      const octets = contenu instanceof Uint8Array ? contenu : lireSiPossible(contenu.fichier);
      if (!octets) {
        illisibles.push(nom);
        continue;
      }
      const { emballe, somme } = await emballer(octets, comprimee);
      const [methode, longueur] = [comprimee ? 8 : 0, emballe.length];
      const { tete, fiche } = entetes(nom, { methode, somme, longueur, taille: octets.length });
      fiches.push(position < loin ? ficheProche(fiche, position) : ficheLointaine(fiche, position));
      sortie.ajouter(tete);
      sortie.ajouter(emballe);
      position += tete.length + longueur;
    }
    for (const fiche of fiches) sortie.ajouter(fiche);
    sortie.ajouter(finDeLArchive(fiches, position, loin));
    sortie.finir();
  } catch (erreur) {
    sortie.finir();
    supprimer(adresse);
    throw erreur;
  }
  return illisibles;
}

/** Bytes at a stretch. A phone takes a tenth of a second to pack these, and as long to sum up the many more of a photo. */
const D_UN_TRAIT = { comprimes: 16 * 1024, telsQuels: 256 * 1024 };

async function emballer(octets: Uint8Array, comprimes: boolean): Promise<{ emballe: Uint8Array; somme: number }> {
  const morceaux: Uint8Array[] = [];
  const flux = comprimes ? new Deflate({ level: 6 }, (morceau) => morceaux.push(morceau)) : null;
  const pas = comprimes ? D_UN_TRAIT.comprimes : D_UN_TRAIT.telsQuels;
  let somme = 0;
  let ici = 0;
  do {
    const tranche = octets.subarray(ici, ici + pas);
    ici += pas;
    somme = sommeDeControle(tranche, somme);
    flux?.push(tranche, ici >= octets.length);
    await souffler();
  } while (ici < octets.length);
  return { emballe: flux ? misBoutABout(morceaux) : octets, somme };
}

/** What stands before the content of an entry, and its record in the list at the end: those of an empty one, filled in. */
function entetes(nom: string, { methode, somme, longueur, taille }: Omit<Fiche, 'position'>) {
  const vide = zipSync({ [nom]: new Uint8Array() }, { level: 0 });
  const debutDeLaFiche = vueSur(vide).getUint32(vide.length - LONGUEUR_DE_LA_FIN + 16, true);
  const tete = vide.slice(0, debutDeLaFiche);
  const fiche = vide.slice(debutDeLaFiche, vide.length - LONGUEUR_DE_LA_FIN);
  for (const [octets, debut] of [
    [tete, 8],
    [fiche, 10],
  ] as const) {
    const vue = vueSur(octets);
    vue.setUint16(debut, methode, true);
    vue.setUint32(debut + 6, somme, true);
    vue.setUint32(debut + 10, longueur, true);
    vue.setUint32(debut + 14, taille, true);
  }
  return { tete, fiche };
}

function lireSiPossible(fichier: string): Uint8Array | null {
  try {
    return lireLesOctets(fichier);
  } catch {
    return null;
  }
}

function ficheProche(fiche: Uint8Array, position: number): Uint8Array {
  vueSur(fiche).setUint32(42, position, true);
  return fiche;
}

function ficheLointaine(fiche: Uint8Array, position: number): Uint8Array {
  const grandsNombres = new Uint8Array(12);
  const vue = vueSur(grandsNombres);
  vue.setUint16(0, MARQUE_DES_GRANDS_NOMBRES, true);
  vue.setUint16(2, 8, true);
  ecrireSurHuitOctets(vue, 4, position);
  const entiere = misBoutABout([ficheProche(fiche, SUR_HUIT_OCTETS.octets), grandsNombres]);
  vueSur(entiere).setUint16(6, VERSION_DES_GRANDS_NOMBRES, true);
  vueSur(entiere).setUint16(30, grandsNombres.length, true);
  return entiere;
}

function finDeLArchive(fiches: readonly Uint8Array[], position: number, loin: number): Uint8Array {
  const longueur = fiches.reduce((somme, fiche) => somme + fiche.length, 0);
  const combien = Math.min(fiches.length, SUR_HUIT_OCTETS.entrees);
  const fin = new Uint8Array(LONGUEUR_DE_LA_FIN);
  const vue = vueSur(fin);
  vue.setUint32(0, MARQUE_DE_LA_FIN, true);
  vue.setUint16(8, combien, true);
  vue.setUint16(10, combien, true);
  vue.setUint32(12, longueur, true);
  vue.setUint32(16, position < loin ? position : SUR_HUIT_OCTETS.octets, true);
  if (position < loin && combien < SUR_HUIT_OCTETS.entrees) return fin;
  return misBoutABout([grandeFin(fiches.length, longueur, position), fin]);
}

/** The same in eight bytes each, and where it begins. */
function grandeFin(combien: number, longueur: number, position: number): Uint8Array {
  const grande = new Uint8Array(LONGUEUR_DE_LA_GRANDE_FIN + LONGUEUR_DU_RENVOI);
  const vue = vueSur(grande);
  vue.setUint32(0, MARQUE_DE_LA_GRANDE_FIN, true);
  // The length of what follows this number.
  ecrireSurHuitOctets(vue, 4, LONGUEUR_DE_LA_GRANDE_FIN - 12);
  vue.setUint16(12, VERSION_DES_GRANDS_NOMBRES, true);
  vue.setUint16(14, VERSION_DES_GRANDS_NOMBRES, true);
  ecrireSurHuitOctets(vue, 24, combien);
  ecrireSurHuitOctets(vue, 32, combien);
  ecrireSurHuitOctets(vue, 40, longueur);
  ecrireSurHuitOctets(vue, 48, position);
  vue.setUint32(LONGUEUR_DE_LA_GRANDE_FIN, MARQUE_DU_RENVOI, true);
  ecrireSurHuitOctets(vue, LONGUEUR_DE_LA_GRANDE_FIN + 8, position + longueur);
  // The number of disks.
  vue.setUint32(LONGUEUR_DE_LA_GRANDE_FIN + 16, 1, true);
  return grande;
}

interface Fiche {
  methode: number;
  longueur: number;
  taille: number;
  position: number;
  somme: number;
}

const RESTES = Int32Array.from({ length: 256 }, (_, octet) => {
  let reste = octet;
  for (let bit = 0; bit < 8; bit += 1) reste = reste & 1 ? 0xedb8_8320 ^ (reste >>> 1) : reste >>> 1;
  return reste;
});

/**
 * The CRC-32 that an archive keeps of each entry: one flipped bit may still unpack to something readable. `avant` is that
 * of the bytes before these.
 */
function sommeDeControle(octets: Uint8Array, avant = 0): number {
  let somme = ~avant;
  for (let i = 0; i < octets.length; i += 1) somme = RESTES[(somme ^ octets[i]!) & 0xff]! ^ (somme >>> 8);
  return ~somme >>> 0;
}

/** So many packed bytes make 16 MB at most. */
const PAR_GORGEE = 16 * 1024;

/** Little by little, to stop as soon as an entry holds more than it says: a few megabytes can unpack to gigabytes. */
function deplier(octets: Uint8Array, longueur: number): Uint8Array {
  const contenu = new Uint8Array(longueur);
  let position = 0;
  const flux = new Inflate((morceau) => {
    if (position + morceau.length > longueur) throw new Error('An entry is larger than it says.');
    contenu.set(morceau, position);
    position += morceau.length;
  });
  for (let ici = 0; ici < octets.length; ici += PAR_GORGEE) {
    flux.push(octets.subarray(ici, ici + PAR_GORGEE), ici + PAR_GORGEE >= octets.length);
  }
  return contenu;
}

/** Thousands of entries may each claim one byte, and all point at the same large one. Packing adds an eighth at worst. */
const longueurAuPlus = ({ methode, taille }: Fiche) => (methode === 0 ? taille : 2 * taille + 1024);

/** Reads the list at the end of a zip archive, then each entry when it is asked for. */
export function ouvrirUneArchive(adresse: string): Archive {
  const fiches = lireLesFiches(adresse);
  return {
    noms: [...fiches.keys()],
    taille: (nom) => fiches.get(nom)?.taille ?? 0,
    lire(nom) {
      const fiche = fiches.get(nom);
      if (!fiche) throw new Error(`Not in this archive: ${nom}`);
      if (fiche.longueur > longueurAuPlus(fiche)) throw new Error(`Larger than it says: ${nom}`);
      const tete = vueSur(lireUnePartie(adresse, fiche.position, LONGUEUR_D_UNE_TETE));
      const debut = fiche.position + LONGUEUR_D_UNE_TETE + tete.getUint16(26, true) + tete.getUint16(28, true);
      const octets = lireUnePartie(adresse, debut, fiche.longueur);
      if (octets.length !== fiche.longueur) throw new Error(`Cut short: ${nom}`);
      if (fiche.methode !== 0 && fiche.methode !== 8) throw new Error(`Packed in an unknown way: ${nom}`);
      const contenu = fiche.methode === 0 ? octets : deplier(octets, fiche.taille);
      if (sommeDeControle(contenu) !== fiche.somme) throw new Error(`Damaged: ${nom}`);
      return contenu;
    },
  };
}

/** How many entries the list at the end of an archive has, where it begins and how long it is. */
function lireLaFin(adresse: string): { combien: number; position: number; longueur: number } {
  const octets = taille(adresse);
  // A remark of up to 65535 bytes may follow the end.
  const debutDeLaQueue = Math.max(0, octets - LONGUEUR_DE_LA_FIN - 0xffff);
  const queue = vueSur(lireUnePartie(adresse, debutDeLaQueue, octets - debutDeLaQueue));
  let fin = queue.byteLength - LONGUEUR_DE_LA_FIN;
  while (fin >= 0 && queue.getUint32(fin, true) !== MARQUE_DE_LA_FIN) fin -= 1;
  if (fin < 0) throw new Error('Not a whole zip archive.');

  const lue = {
    combien: queue.getUint16(fin + 10, true),
    longueur: queue.getUint32(fin + 12, true),
    position: queue.getUint32(fin + 16, true),
  };
  const { octets: pleins, entrees: pleines } = SUR_HUIT_OCTETS;
  const tient = lue.combien !== pleines && lue.longueur !== pleins && lue.position !== pleins;
  return (tient ? null : lireLaGrandeFin(adresse, debutDeLaQueue + fin - LONGUEUR_DU_RENVOI)) ?? lue;
}

/** Null when there is none: the numbers of the small one may just happen to be the largest that fit. */
function lireLaGrandeFin(adresse: string, renvoi: number): ReturnType<typeof lireLaFin> | null {
  const lu = vueSur(lireUnePartie(adresse, Math.max(0, renvoi), LONGUEUR_DU_RENVOI));
  if (lu.getUint32(0, true) !== MARQUE_DU_RENVOI) return null;
  const grande = vueSur(lireUnePartie(adresse, lireSurHuitOctets(lu, 8), LONGUEUR_DE_LA_GRANDE_FIN));
  if (grande.getUint32(0, true) !== MARQUE_DE_LA_GRANDE_FIN) throw new Error('A damaged zip archive.');
  return {
    combien: lireSurHuitOctets(grande, 32),
    longueur: lireSurHuitOctets(grande, 40),
    position: lireSurHuitOctets(grande, 48),
  };
}

/** `suite` and `fin`: where what follows the name begins and ends. Those that didn't fit stand there in this very order. */
function lireLesNombres(liste: DataView, ici: number, suite: number, fin: number) {
  let grand = suite;
  while (grand + 4 <= fin && liste.getUint16(grand, true) !== MARQUE_DES_GRANDS_NOMBRES) {
    grand += 4 + liste.getUint16(grand + 2, true);
  }
  grand += 4;
  const lire = (place: number) => {
    const nombre = liste.getUint32(ici + place, true);
    if (nombre !== SUR_HUIT_OCTETS.octets || grand + 8 > fin) return nombre;
    grand += 8;
    return lireSurHuitOctets(liste, grand - 8);
  };
  const taille = lire(24);
  const longueur = lire(20);
  return { taille, longueur, position: lire(42) };
}

function lireLesFiches(adresse: string): Map<string, Fiche> {
  const { combien, position: debutDeLaListe, longueur: longueurDeLaListe } = lireLaFin(adresse);
  // A phone sets the memory aside before it reads.
  if (debutDeLaListe + longueurDeLaListe > taille(adresse)) throw new Error('A damaged zip archive.');
  const octets = lireUnePartie(adresse, debutDeLaListe, longueurDeLaListe);
  const liste = vueSur(octets);
  const entrees: { nom: string; nomEnTete: string | null; fiche: Fiche }[] = [];
  let ici = 0;
  for (let reste = combien; reste > 0; reste -= 1) {
    if (liste.getUint32(ici, true) !== MARQUE_D_UNE_FICHE) throw new Error('A damaged zip archive.');
    const debutDuNom = ici + LONGUEUR_D_UNE_FICHE;
    const finDuNom = debutDuNom + liste.getUint16(ici + 28, true);
    const finDeLaSuite = finDuNom + liste.getUint16(ici + 30, true);
    const nombres = lireLesNombres(liste, ici, finDuNom, finDeLaSuite);
    entrees.push({
      nom: nomLu(octets.subarray(debutDuNom, finDuNom), liste.getUint16(ici + 8, true)),
      nomEnTete: lireLeNomEnTete(adresse, nombres.position, finDuNom - debutDuNom),
      fiche: { methode: liste.getUint16(ici + 10, true), somme: liste.getUint32(ici + 16, true), ...nombres },
    });
    ici = finDeLaSuite + liste.getUint16(ici + 32, true);
  }

  // No sum guards a name. Where the two differ one of them is damaged, and the entry is found under either.
  const fiches = new Map<string, Fiche>();
  for (const { nom, nomEnTete, fiche } of entrees) if (nom === nomEnTete) fiches.set(nom, fiche);
  for (const { nom, nomEnTete, fiche } of entrees) {
    for (const un of [nomEnTete, nom]) if (un !== null && !fiches.has(un)) fiches.set(un, fiche);
  }
  return fiches;
}

/** Some archives made on Windows separate folders by backslashes. */
const nomLu = (octets: Uint8Array, drapeaux: number) =>
  strFromU8(octets, (drapeaux & 0x800) === 0).replaceAll('\\', '/');

/** An entry bears its name a second time, before its content. Null when that place is damaged. */
function lireLeNomEnTete(adresse: string, position: number, longueur: number): string | null {
  const tete = lireUnePartie(adresse, position, LONGUEUR_D_UNE_TETE + longueur);
  if (tete.length < LONGUEUR_D_UNE_TETE + longueur) return null;
  const vue = vueSur(tete);
  if (vue.getUint32(0, true) !== MARQUE_D_UNE_TETE || vue.getUint16(26, true) !== longueur) return null;
  return nomLu(tete.subarray(LONGUEUR_D_UNE_TETE), vue.getUint16(6, true));
}

/** A zlib stream with its header, as inside a PNG. */
export function degonfler(flux: Uint8Array): Uint8Array {
  return unzlibSync(flux);
}

export function enOctets(texte: string): Uint8Array {
  return strToU8(texte);
}

export function enTexte(octets: Uint8Array): string {
  return strFromU8(octets);
}
