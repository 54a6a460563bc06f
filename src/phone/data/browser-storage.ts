import { DISQUE } from './memory-disk';
import { depuisLesMorceaux, MORCEAU } from './pieced-file';
import { laPlaceManque, noterQueLaPlaceManque } from './room';
import { fichierDeLaBase } from './sqlite.web';

/** A write waits for those that follow it, yet is safe well within a second. */
const ATTENTE = 300;
const ATTENTE_APRES_UN_ECHEC = 5000;

type Magasin = 'fichiers' | 'bases' | 'coffre';

interface Envoi {
  fichiers: Set<string>;
  /** The ranks of the pieces to write, by database. */
  bases: Map<string, Set<number>>;
}

const envoiVide = (): Envoi => ({ fichiers: new Set(), bases: new Map() });

let stockage: IDBDatabase;
/** Others may have written since: what this page holds must not reach the storage any more. */
let depassee = false;
let enAttente = envoiVide();
/** Handed to the browser, which hasn't answered yet. */
const enRoute = new Set<Envoi>();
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
  // Safari's "back" shows a page as it was left: the library may have gone on without it.
  window.addEventListener('pageshow', ({ persisted }) => persisted && recommencer());
  const ouverture = indexedDB.open('pagelin', 1);
  ouverture.onupgradeneeded = () => {
    for (const nom of ['fichiers', 'bases', 'coffre'] satisfies Magasin[]) ouverture.result.createObjectStore(nom);
  };
  stockage = await reponseA(ouverture);
  stockage.onclose = rouvrir;

  const [cles, morceaux, chemins, contenus] = await Promise.all([
    reponseA(magasin('bases').getAllKeys()) as Promise<[string, number][]>,
    reponseA(magasin('bases').getAll()) as Promise<Uint8Array[]>,
    reponseA(magasin('fichiers').getAllKeys()),
    reponseA(magasin('fichiers').getAll()),
  ]);
  chemins.forEach((chemin, i) => void DISQUE.fichiers.set(String(chemin), contenus[i]));
  for (const nom of new Set(cles.map(([nom]) => nom))) {
    DISQUE.bases.set(nom, depuisLesMorceaux(morceaux.filter((_, i) => cles[i]?.[0] === nom)));
  }
  // Otherwise a browser short of room may throw the library away. Some ask the reader, who first has to have one.
  if (DISQUE.bases.size > 0) navigator.storage?.persist?.().catch(() => {});

  DISQUE.noter = (genre, nom) => {
    if (genre === 'fichiers') enAttente.fichiers.add(nom);
    else if (!enAttente.bases.has(nom)) enAttente.bases.set(nom, new Set());
    prevoir(ATTENTE);
    // As on a phone whose disk is full: the reader learns it before believing that anything more is kept.
    if (laPlaceManque()) throw new Error('The browser has no room left for the library.');
  };
  // A page that goes away may not come back, and a browser drops what it hadn't finished writing: the sooner the better.
  for (const depart of ['beforeunload', 'pagehide']) window.addEventListener(depart, ecrireSansAttendre);
  // On the window, which hears it last: what the reader has begun is noted by then.
  window.addEventListener('visibilitychange', () => document.visibilityState === 'hidden' && ecrireSansAttendre());
}

function recommencer(): void {
  depassee = true;
  stockage?.close();
  window.location.reload();
}

/** Safari closes the storage of a tab that nobody has seen for a while. What it lacks is written as the page goes. */
function rouvrir(): void {
  const ouverture = indexedDB.open('pagelin', 1);
  // The reader has emptied it: a few pieces of a library are none.
  ouverture.onupgradeneeded = () => ouverture.transaction!.abort();
  ouverture.onerror = recommencer;
  ouverture.onsuccess = () => {
    stockage = ouverture.result;
    noterQueLaPlaceManque(false);
    window.location.reload();
  };
}

function prevoir(attente: number): void {
  if (laPlaceManque()) clearTimeout(minuterie);
  else if (minuterie) return;
  minuterie = setTimeout(() => {
    // Once the earlier write is done, what it holds needn't go again.
    if (enRoute.size > 0) {
      minuterie = undefined;
      return prevoir(ATTENTE);
    }
    // Between two frames, so that writing never shows while the reader types.
    if ('requestIdleCallback' in window) requestIdleCallback(ecrireSansAttendre, { timeout: 200 });
    else ecrireSansAttendre();
  }, attente);
}

function joindre(a: Envoi, { fichiers, bases }: Envoi): void {
  for (const chemin of fichiers) a.fichiers.add(chemin);
  for (const [nom, rangs] of bases) a.bases.set(nom, new Set([...(a.bases.get(nom) ?? []), ...rangs]));
}

/** Hands the browser what waits, without waiting for more. */
export function ecrireSansAttendre(): void {
  clearTimeout(minuterie);
  minuterie = undefined;
  const envoi = enAttente;
  if (depassee || envoi.fichiers.size + envoi.bases.size === 0) return;
  enAttente = envoiVide();
  // An earlier write may still fail, and this one must be whole without it.
  for (const precedent of enRoute) joindre(envoi, precedent);
  try {
    for (const [nom, rangs] of envoi.bases) {
      const { changes } = fichierDeLaBase(nom);
      for (const rang of changes) rangs.add(rang);
      changes.clear();
    }
    envoyer(envoi);
  } catch (erreur) {
    echouer(envoi, erreur);
  }
}

function echouer(envoi: Envoi, erreur: unknown): void {
  console.error('The library could not be kept in this browser.', erreur);
  noterQueLaPlaceManque(true);
  joindre(enAttente, envoi);
  prevoir(ATTENTE_APRES_UN_ECHEC);
}

/** All or nothing: a book is never kept without the photo that it names, nor half a database. */
function envoyer(envoi: Envoi): void {
  const transaction = stockage.transaction(['fichiers', 'bases'], 'readwrite');
  enRoute.add(envoi);
  transaction.oncomplete = () => {
    enRoute.delete(envoi);
    noterQueLaPlaceManque(false);
  };
  transaction.onabort = () => {
    enRoute.delete(envoi);
    echouer(envoi, transaction.error);
  };
  try {
    for (const chemin of envoi.fichiers) ecrireLeFichier(transaction.objectStore('fichiers'), chemin);
    for (const [nom, rangs] of envoi.bases) ecrireLaBase(transaction.objectStore('bases'), nom, rangs);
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

function ecrireLaBase(ou: IDBObjectStore, nom: string, rangs: ReadonlySet<number>): void {
  const fichier = DISQUE.bases.get(nom)!;
  const nombre = fichier.morceaux.length;
  for (const rang of rangs) {
    if (rang >= nombre) continue;
    ou.put(fichier.morceaux[rang]!.slice(0, fichier.taille - rang * MORCEAU), [nom, rang]);
  }
  ou.delete(IDBKeyRange.bound([nom, nombre], [nom, Number.POSITIVE_INFINITY]));
}
