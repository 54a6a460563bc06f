import { accessSync, constants, copyFileSync, cpSync, existsSync, mkdirSync, renameSync, rmSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { ouvrirLaBase } from '../database';
import { DONNEES_PAR_DEFAUT, verrouillerLesDonnees } from './data-folder';

/**
 * Phones send what changed since their last backup, and an older copy lacks what they sent before: only a phone that
 * has to sign in anew sends its whole library. A code that was used since the copy must not work twice either.
 */
function finirLesSessions(fichier: string): void {
  const base = ouvrirLaBase(fichier);
  try {
    const [controle] = base.toutes<object>('PRAGMA quick_check').flatMap(Object.values);
    if (controle !== 'ok') throw new Error('The database of this copy is damaged. Nothing was put back.');
    base.transaction(() => {
      base.lancer('DELETE FROM sessions');
      base.lancer('DELETE FROM codes');
    });
    base.viderLeJournal();
  } finally {
    base.fermer();
  }
}

function verifierLaCopie(copie: string): void {
  const fichier = join(copie, 'relais.db');
  try {
    accessSync(fichier, constants.R_OK);
  } catch (erreur) {
    if ((erreur as NodeJS.ErrnoException).code !== 'EACCES')
      throw new Error(`${copie} holds no relais.db: it is no copy of a data folder.`);
    throw new Error(`The user who runs this command may not read ${fichier}: hand the copy to them (see README.md).`);
  }
}

/** The database comes last and under its name at once: an interrupted return can begin again. */
function remettre(copie: string, donnees: string): void {
  const [base, enRoute] = [join(donnees, 'relais.db'), join(donnees, 'retour.db')];
  verifierLaCopie(copie);
  mkdirSync(donnees, { recursive: true });
  verrouillerLesDonnees(donnees);
  if (existsSync(base)) {
    throw new Error(
      `${donnees} still holds libraries. Move what is in it elsewhere first, and keep it until all is well.`,
    );
  }
  if (existsSync(join(copie, 'fichiers'))) {
    cpSync(join(copie, 'fichiers'), join(donnees, 'fichiers'), { recursive: true });
  }
  for (const suite of ['', '-wal', '-shm']) rmSync(enRoute + suite, { force: true });
  copyFileSync(join(copie, 'relais.db'), enRoute);
  // What a relay that was killed had not yet moved into the database itself.
  if (existsSync(join(copie, 'relais.db-wal'))) copyFileSync(join(copie, 'relais.db-wal'), `${enRoute}-wal`);
  finirLesSessions(enRoute);
  for (const suite of ['-wal', '-shm']) rmSync(enRoute + suite, { force: true });
  renameSync(enRoute, base);
}

const [copie] = process.argv.slice(2);
process.umask(0o077);
try {
  if (!copie) throw new Error('Name the copy: npm run restore -- /path/to/the/copy');
  const donnees = resolve(process.env.RELAIS_DONNEES?.trim() || DONNEES_PAR_DEFAUT);
  remettre(resolve(copie), donnees);
  console.log(`The copy is back in ${donnees}, and every session is ended: start the relay.
- Each reader signs in again, and their phone then sends its whole library.
- Accounts that were deleted since the copy are back. Only their readers can delete them again, from the app: tell them.
- A phone that took its account over since the copy is offered the older library. If its reader accepts it, the one
  that it holds waits under "Pagelin d’avant".`);
} catch (erreur) {
  console.error((erreur as Error).message);
  process.exitCode = 1;
}
