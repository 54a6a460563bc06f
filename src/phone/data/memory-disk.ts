import type { Database, SqlJsStatic } from 'sql.js';
import type { FichierEnMorceaux } from './pieced-file';

/** What a phone keeps on its disk, held in memory: a browser copies it to its own storage, unit tests leave it there. */
export interface Disque {
  moteur: SqlJsStatic | null;
  /** By address; a folder's address ends in "/" and holds nothing. */
  fichiers: Map<string, Uint8Array<ArrayBuffer> | null>;
  /** By name. The file of an open database may lack what was last committed: see `fichierDeLaBase`. */
  bases: Map<string, FichierEnMorceaux>;
  ouvertes: Map<string, Database>;
  /** Of unit tests alone: a browser keeps its secrets encrypted. */
  secrets: Map<string, string>;
  /** Tells that a file or a database changed; throws when what came before could not be kept. */
  noter(genre: 'fichiers' | 'bases', nom: string): void;
}

declare global {
  var __PAGELIN_DISQUE__: Disque | undefined;
}

/** Outside the modules: a test that loads them anew plays a second launch, and finds the disk as the first one left it. */
globalThis.__PAGELIN_DISQUE__ ??= {
  moteur: null,
  fichiers: new Map(),
  bases: new Map(),
  ouvertes: new Map(),
  secrets: new Map(),
  noter: () => {},
};

export const DISQUE: Disque = globalThis.__PAGELIN_DISQUE__;
