import { existsSync, readFileSync } from 'node:fs';

/** The SQLite file of one of the libraries that `make.ts` fills. */
export function fichierDeLaBibliotheque(nom: string): Buffer {
  const fichier = `${process.env.PAGELIN_LIBRARIES ?? 'build/libraries'}/${nom}.db`;
  if (!existsSync(fichier)) throw new Error(`No library "${nom}": run node scripts/libraries.mjs`);
  return readFileSync(fichier);
}
