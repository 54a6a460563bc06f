import { misBoutABout } from './bytes';
import { DISQUE } from './memory-disk';
import { laPlaceManque, noterQueLaPlaceManque } from './room';
import { contenuDeLaBase } from './sqlite.web';

/** A write waits for those that follow it, yet is safe well within a second. */
const ATTENTE = 300;
const ATTENTE_APRES_UN_ECHEC = 5000;
/** A database is written in pieces, of which most stay as they were. */
const MORCEAU = 64 * 1024;

type Magasin = 'fichiers' | 'bases' | 'coffre';

let stockage: IDBDatabase;
const enAttente = { fichiers: new Set<string>(), bases: new Set<string>() };
/** The databases as the browser surely holds them. */
const confirmees = new Map<string, Uint8Array>();
let envoisEnCours = 0;
let minuterie: ReturnType<typeof setTimeout> | undefined;

export function reponseA<T>(demande: IDBRequest<T>): Promise<T> {
  return new Promise((repondre, echouer) => {
    demande.onsuccess = () => repondre(demande.result);
    demande.onerror = () => echouer(demande.error);
  });
}

export function magasin(nom: Magasin, usage: 'readonly' | 'readwrite' = 'readonly'): IDBObjectStore {
  return stockage.transaction(nom, usage).objectStore(nom);
}

/** Fills the disk with what the last visit left, then follows its changes. */
export async function relireLeStockage(): Promise<void> {
  const ouverture = indexedDB.open('pagelin', 1);
  ouverture.onupgradeneeded = () => {
    for (const nom of ['fichiers', 'bases', 'coffre'] satisfies Magasin[]) ouverture.result.createObjectStore(nom);
  };
  stockage = await reponseA(ouverture);
  // Otherwise a browser short of room may throw the library away; it answers in its own time.
  navigator.storage?.persist?.().catch(() => {});

  const [chemins, contenus] = await Promise.all([
    reponseA(magasin('fichiers').getAllKeys()),
    reponseA(magasin('fichiers').getAll()),
  ]);
  chemins.forEach((chemin, i) => void DISQUE.fichiers.set(String(chemin), contenus[i]));

  const [cles, morceaux] = await Promise.all([
    reponseA(magasin('bases').getAllKeys()) as Promise<[string, number][]>,
    reponseA(magasin('bases').getAll()) as Promise<Uint8Array<ArrayBuffer>[]>,
  ]);
  for (const nom of new Set(cles.map(([nom]) => nom))) {
    const contenu = misBoutABout(morceaux.filter((_, i) => cles[i]?.[0] === nom));
    DISQUE.bases.set(nom, contenu);
    confirmees.set(nom, contenu);
  }

  DISQUE.noter = (genre, nom) => {
    enAttente[genre].add(nom);
    prevoir(ATTENTE);
    // As on a phone whose disk is full: the reader learns it before believing that anything more is kept.
    if (laPlaceManque()) throw new Error('The browser has no room left for the library.');
  };
  // A page that goes away may not come back, and a browser drops what it hadn't finished writing: the sooner the better.
  for (const depart of ['beforeunload', 'pagehide']) window.addEventListener(depart, ecrire);
  document.addEventListener('visibilitychange', () => document.visibilityState === 'hidden' && ecrire());
}

function prevoir(attente: number): void {
  if (laPlaceManque()) clearTimeout(minuterie);
  else if (minuterie) return;
  minuterie = setTimeout(() => {
    // Once the earlier write is done, only what changed has to go: a large library takes a while to hand over whole.
    if (envoisEnCours > 0) {
      minuterie = undefined;
      return prevoir(ATTENTE);
    }
    // Between two frames, so that writing never shows while the reader types.
    if ('requestIdleCallback' in window) requestIdleCallback(ecrire, { timeout: 200 });
    else ecrire();
  }, attente);
}

function ecrire(): void {
  clearTimeout(minuterie);
  minuterie = undefined;
  const fichiers = [...enAttente.fichiers];
  const bases = [...enAttente.bases];
  if (fichiers.length + bases.length === 0) return;
  enAttente.fichiers.clear();
  enAttente.bases.clear();

  function echouer(erreur: unknown): void {
    console.error('The library could not be kept in this browser.', erreur);
    noterQueLaPlaceManque(true);
    for (const chemin of fichiers) enAttente.fichiers.add(chemin);
    for (const nom of bases) enAttente.bases.add(nom);
    prevoir(ATTENTE_APRES_UN_ECHEC);
  }

  try {
    const contenus = bases.map((nom) => [nom, contenuDeLaBase(nom)] as const);
    envoyer(fichiers, contenus, echouer);
  } catch (erreur) {
    echouer(erreur);
  }
}

/** All or nothing: a book is never kept without the photo that it names, nor half a database. */
function envoyer(
  fichiers: readonly string[],
  bases: readonly (readonly [string, Uint8Array])[],
  onEchec: (erreur: unknown) => void,
): void {
  const transaction = stockage.transaction(['fichiers', 'bases'], 'readwrite');
  // While an earlier write is under way nobody knows what the browser holds: everything goes again.
  const connues = envoisEnCours === 0 ? confirmees : new Map<string, Uint8Array>();
  envoisEnCours += 1;
  transaction.oncomplete = () => {
    envoisEnCours -= 1;
    noterQueLaPlaceManque(false);
    for (const [nom, contenu] of bases) confirmees.set(nom, contenu);
  };
  transaction.onabort = () => {
    envoisEnCours -= 1;
    onEchec(transaction.error);
  };
  try {
    for (const chemin of fichiers) ecrireLeFichier(transaction.objectStore('fichiers'), chemin);
    for (const [nom, contenu] of bases) {
      ecrireLaBase(transaction.objectStore('bases'), nom, contenu, connues.get(nom));
    }
    transaction.commit();
  } catch {
    transaction.abort();
  }
}

function ecrireLeFichier(ou: IDBObjectStore, chemin: string): void {
  const contenu = DISQUE.fichiers.get(chemin);
  if (contenu === undefined) ou.delete(chemin);
  else ou.put(contenu, chemin);
}

function ecrireLaBase(ou: IDBObjectStore, nom: string, contenu: Uint8Array, avant: Uint8Array | undefined): void {
  const nombre = Math.ceil(contenu.length / MORCEAU);
  for (let i = 0; i < nombre; i += 1) {
    const morceau = contenu.subarray(i * MORCEAU, (i + 1) * MORCEAU);
    if (avant && pareils(morceau, avant.subarray(i * MORCEAU, (i + 1) * MORCEAU))) continue;
    // A copy: the browser would otherwise store the whole memory in which a piece lies.
    ou.put(morceau.slice(), [nom, i]);
  }
  ou.delete(IDBKeyRange.bound([nom, nombre], [nom, Number.POSITIVE_INFINITY]));
}

/** Four bytes at a time: the pages of a database are whole numbers of them, and a library has millions. */
function pareils(a: Uint8Array, b: Uint8Array): boolean {
  if (a.length !== b.length) return false;
  const parQuatre = (octets: Uint8Array) => new Int32Array(octets.buffer, octets.byteOffset, octets.length / 4);
  const [lesUns, lesAutres] = [parQuatre(a), parQuatre(b)];
  for (let i = 0; i < lesUns.length; i += 1) if (lesUns[i] !== lesAutres[i]) return false;
  return true;
}
