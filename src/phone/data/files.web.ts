import { adresseDe, cheminPermis } from './addresses';
import { misBoutABout } from './bytes';
import type { Ecriture } from './files';
import { DISQUE } from './memory-disk';

export { adresseDe };

export const DOCUMENTS: string = 'file:///documents/';
export const CACHE: string = 'file:///cache/';

const chemin = (adresse: string) => cheminPermis(adresse, [DOCUMENTS, CACHE], 'dedans');
const cheminDuDossier = (adresse: string) => cheminPermis(adresse, [DOCUMENTS, CACHE], 'dossier');

/** The two folders are always there. */
const dossierLa = (ici: string) => ici === '/documents' || ici === '/cache' || DISQUE.fichiers.get(ici) === null;

function contenuDe(adresse: string): Uint8Array<ArrayBuffer> {
  const contenu = DISQUE.fichiers.get(chemin(adresse));
  if (!contenu) throw new Error(`No such file: ${adresse}`);
  return contenu;
}

function poser(adresse: string, contenu: Uint8Array<ArrayBuffer>): void {
  const ici = chemin(adresse);
  if (dossierLa(ici)) throw new Error(`A folder is there: ${adresse}`);
  if (!dossierLa(ici.slice(0, ici.lastIndexOf('/')))) throw new Error(`No such folder: ${adresse}`);
  DISQUE.noter('fichiers', ici);
  DISQUE.fichiers.set(ici, contenu);
}

function oter(ici: string): void {
  nePlusMontrer(ici);
  DISQUE.fichiers.delete(ici);
  DISQUE.noter('fichiers', ici);
}

export function existe(adresse: string): boolean {
  return Boolean(DISQUE.fichiers.get(chemin(adresse)));
}

export function taille(adresse: string): number {
  return contenuDe(adresse).length;
}

/** The disk in memory keeps no dates. */
export function ecritLe(_adresse: string): number | null {
  return null;
}

export function lireLeTexte(adresse: string): string {
  return new TextDecoder().decode(contenuDe(adresse));
}

export function lireLesOctets(adresse: string): Uint8Array {
  return contenuDe(adresse).slice();
}

export function lireEnBase64(adresse: string): string {
  const contenu = contenuDe(adresse);
  let lettres = '';
  // A function takes only so many arguments at once.
  for (let i = 0; i < contenu.length; i += 8192) lettres += String.fromCharCode(...contenu.subarray(i, i + 8192));
  return btoa(lettres);
}

export function lireUnePartie(adresse: string, debut: number, longueur: number): Uint8Array {
  return contenuDe(adresse).slice(debut, debut + longueur);
}

export function ecrire(adresse: string, contenu: string | Uint8Array): void {
  poser(adresse, typeof contenu === 'string' ? new TextEncoder().encode(contenu) : new Uint8Array(contenu));
}

export function ecrireParMorceaux(adresse: string): Ecriture {
  poser(adresse, new Uint8Array());
  const morceaux: Uint8Array[] = [];
  return {
    ajouter: (octets) => void morceaux.push(octets.slice()),
    finir: () => poser(adresse, misBoutABout(morceaux)),
  };
}

export function copier(de: string, vers: string): void {
  poser(vers, contenuDe(de));
}

export function deplacer(de: string, vers: string): void {
  copier(de, vers);
  if (chemin(de) !== chemin(vers)) oter(chemin(de));
}

export function supprimer(adresse: string): void {
  const ici = chemin(adresse);
  if (!DISQUE.fichiers.has(ici)) throw new Error(`Nothing there: ${adresse}`);
  for (const autre of [...DISQUE.fichiers.keys()]) {
    if (autre === ici || autre.startsWith(`${ici}/`)) oter(autre);
  }
}

export function lister(dossier: string): { nom: string; adresse: string; dossier: boolean }[] {
  const ici = cheminDuDossier(dossier);
  if (!dossierLa(ici)) throw new Error(`No such folder: ${dossier}`);
  return [...DISQUE.fichiers]
    .filter(([autre]) => autre.slice(0, autre.lastIndexOf('/')) === ici)
    .map(([autre, contenu]) => {
      const nom = autre.slice(ici.length + 1);
      return { nom, adresse: adresseDe(dossier, nom), dossier: contenu === null };
    });
}

export function creerLeDossier(adresse: string): void {
  const etapes = cheminDuDossier(adresse).split('/');
  for (let i = 3; i <= etapes.length; i += 1) {
    const ici = etapes.slice(0, i).join('/');
    if (DISQUE.fichiers.get(ici)) throw new Error(`A file is there: ${adresse}`);
    if (dossierLa(ici)) continue;
    DISQUE.noter('fichiers', ici);
    DISQUE.fichiers.set(ici, null);
  }
}

/** The browser holds a copy of each of these until it is told otherwise. */
const montrees = new Map<string, { contenu: Uint8Array; adresse: string }>();

function nePlusMontrer(ici: string): void {
  URL.revokeObjectURL(montrees.get(ici)?.adresse ?? '');
  montrees.delete(ici);
}

export function aAfficher(adresse: string): string {
  if (!/^file:/i.test(adresse)) return adresse;
  const ici = chemin(adresse);
  const contenu = DISQUE.fichiers.get(ici);
  const connue = montrees.get(ici);
  if (connue && connue.contenu === contenu) return connue.adresse;
  nePlusMontrer(ici);
  // An address that fails to load, as a missing file does, without the browser's complaint about local files.
  if (!contenu) return 'data:,';
  const montree = URL.createObjectURL(new Blob([contenu]));
  montrees.set(ici, { contenu, adresse: montree });
  return montree;
}
