// The file of a database, in the pieces that a browser stores. SQLite reads and writes them where they lie: a library
// isn't copied to be opened, nor read through to find what a save must hold.

import type { Database, SqlJsStatic } from 'sql.js';
import { misBoutABout } from './bytes';

/** Stored libraries are cut at this size: it can't change. */
export const MORCEAU = 64 * 1024;

export interface FichierEnMorceaux {
  morceaux: Uint8Array[];
  taille: number;
  /** The ranks of the pieces that were written to, until a save takes them. */
  changes: Set<number>;
  ecritures: number;
}

export function depuisLesMorceaux(morceaux: Uint8Array[]): FichierEnMorceaux {
  const taille = morceaux.reduce((somme, { length }) => somme + length, 0);
  return { morceaux, taille, changes: new Set(), ecritures: 0 };
}

/** A file that no browser holds yet: all its pieces count as changed. */
export function enMorceaux(octets: Uint8Array): FichierEnMorceaux {
  const fichier = depuisLesMorceaux([]);
  ecrire(fichier, octets, 0);
  return fichier;
}

/** Within one piece this is no copy: it is good until the next write. */
export function octetsDe({ morceaux, taille }: FichierEnMorceaux, debut = 0, fin = taille): Uint8Array {
  const rang = Math.floor(debut / MORCEAU);
  const touches = morceaux.slice(rang, Math.ceil(fin / MORCEAU));
  const octets = touches.length === 1 ? touches[0]! : misBoutABout(touches);
  return octets.subarray(debut - rang * MORCEAU, fin - rang * MORCEAU);
}

function ecrire(fichier: FichierEnMorceaux, octets: Uint8Array, position: number): void {
  const fin = position + octets.length;
  // From the former end, when the write lies beyond it: what it skips is part of the file too.
  for (let rang = Math.floor(Math.min(position, fichier.taille) / MORCEAU); rang * MORCEAU < fin; rang += 1) {
    const debut = rang * MORCEAU;
    const morceau = morceauEntier(fichier.morceaux[rang]);
    if (position < debut + MORCEAU) {
      const part = octets.subarray(Math.max(0, debut - position), debut + MORCEAU - position);
      morceau.set(part, Math.max(0, position - debut));
    }
    fichier.morceaux[rang] = morceau;
    fichier.changes.add(rang);
  }
  fichier.taille = Math.max(fichier.taille, fin);
  fichier.ecritures += 1;
}

/** The last piece is stored at the length that it has. */
function morceauEntier(morceau: Uint8Array | undefined): Uint8Array {
  if (morceau?.length === MORCEAU) return morceau;
  const entier = new Uint8Array(MORCEAU);
  if (morceau) entier.set(morceau);
  return entier;
}

/** One page: the engine would keep a file without any to itself. */
export function fichierNeuf(moteur: SqlJsStatic): FichierEnMorceaux {
  const db = new moteur.Database();
  db.run('PRAGMA user_version = 0');
  const fichier = enMorceaux(db.export());
  db.close();
  return fichier;
}

/**
 * sql.js has no door for a file system of one's own. But it keeps as its file the `slice` of the bytes that it is
 * given, reads it by `subarray`, writes it by `set`, and leaves it in place while its `length` suffices.
 */
export function ouvrirSur(moteur: SqlJsStatic, fichier: FichierEnMorceaux): Database {
  const contenu = {
    length: Number.POSITIVE_INFINITY,
    subarray: (debut: number, fin: number) => octetsDe(fichier, debut, fin),
    set: (octets: Uint8Array, position: number) => ecrire(fichier, octets, position),
  };
  const donnees = { length: fichier.taille, subarray: contenu.subarray, slice: () => contenu };
  const db = new moteur.Database(donnees);
  // With a write-ahead log, nothing reaches the file before it is committed.
  db.run('PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL');
  return db;
}

/** The file with all that was committed; throws inside a transaction. */
export function mettreAJour(db: Database, fichier: FichierEnMorceaux): FichierEnMorceaux {
  const { ecritures } = fichier;
  // The first statement changes nothing but writes a page, which must be seen to arrive.
  const [, pages, tailleDUnePage] = db
    .exec('PRAGMA application_id = 0; PRAGMA wal_checkpoint; PRAGMA page_count; PRAGMA page_size')
    .map(({ values }) => Number(values[0]![0]));
  if (fichier.ecritures > ecritures && fichier.taille === pages! * tailleDUnePage!) return fichier;
  // The engine moves a file that shrinks (VACUUM) to a memory of its own: until it is closed, only a whole copy is true.
  return enMorceaux(db.export());
}
