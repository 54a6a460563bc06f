import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import Database from 'libsql';

/** From the folder dist, where this file is built into each program. */
export const DONNEES_PAR_DEFAUT = fileURLToPath(new URL('../data', import.meta.url));

/** Held here, or the lock would go with the connection when memory is cleaned. */
let verrou: Database.Database | undefined;

/** One process for each data folder. The system itself opens this lock when the process ends, however it ends. */
export function verrouillerLesDonnees(donnees: string): void {
  verrou = new Database(join(donnees, 'verrou.db'));
  try {
    // Without a journal on the disk, which may be full.
    verrou.exec('PRAGMA busy_timeout = 0; PRAGMA journal_mode = MEMORY; BEGIN EXCLUSIVE');
  } catch (erreur) {
    if ((erreur as { code?: unknown }).code !== 'SQLITE_BUSY') throw erreur;
    throw new Error(`A relay already works in ${donnees}: stop it first, or set another RELAIS_DONNEES.`);
  }
}
