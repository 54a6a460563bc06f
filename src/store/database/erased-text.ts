import { SYSTEME } from '../../phone/device/system';
import { tenter } from '../app/attempt';
import { base } from './base';

/**
 * Only a phone can write its file anew: a browser saves it by pieces, and loses its hold of them when the file shrinks.
 * There a whole library is overwritten like a single text.
 */
const LE_FICHIER_SE_REFAIT = SYSTEME.nom !== 'web';

/** What was erased or changed would also stay in the write-ahead log, until SQLite happens to write over it. */
export function oublierLesEcrituresPassees(): void {
  if (LE_FICHIER_SE_REFAIT) tenter(() => base.premiere('PRAGMA wal_checkpoint(TRUNCATE)'));
}

/**
 * For a whole library: to overwrite it takes room that a full phone hasn't got. It stays readable until
 * `refaireLeFichier`, which the caller owes.
 */
export function effacerSansEcraser<T>(effacer: () => T): T {
  if (!LE_FICHIER_SE_REFAIT) return effacer();
  base.premiere('PRAGMA secure_delete = OFF');
  try {
    return effacer();
  } finally {
    base.premiere('PRAGMA secure_delete = ON');
  }
}

/** The file keeps only what the library holds, which by then is next to nothing. Never inside a transaction. */
export function refaireLeFichier(): void {
  if (!LE_FICHIER_SE_REFAIT) return;
  tenter(() => base.executer('VACUUM'));
  oublierLesEcrituresPassees();
}
