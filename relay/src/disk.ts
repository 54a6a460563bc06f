import { randomUUID } from 'node:crypto';
import { mkdirSync, opendirSync, rmSync } from 'node:fs';
import { access, mkdir, open, rm } from 'node:fs/promises';
import { join } from 'node:path';
import type { Contexte } from './context';

const OCTETS_PAR_LECTURE = 64 * 1024;
const NOM_D_UN_OBJET = /^[0-9a-f-]{36}$/;

/** A new file is on the disk once its folder is. Windows can't open a folder, and doesn't need to. */
async function fixerLeDossier(dossier: string): Promise<void> {
  if (process.platform === 'win32') return;
  const ouvert = await open(dossier, 'r');
  await ouvert.sync().finally(() => ouvert.close());
}

export const effacerLObjet = (dossier: string, objet: string) => rm(join(dossier, objet), { force: true });

/** Writes a file under a name of its own, and answers that name once all of it is on the disk. */
export async function ecrireUnObjet(dossier: string, morceaux: AsyncIterable<Uint8Array>): Promise<string> {
  await mkdir(dossier, { recursive: true, mode: 0o700 });
  const objet = randomUUID();
  const fichier = await open(join(dossier, objet), 'wx', 0o600);
  try {
    try {
      for await (const morceau of morceaux) await fichier.appendFile(morceau);
      await fichier.sync();
    } finally {
      await fichier.close();
    }
    await fixerLeDossier(dossier);
    return objet;
  } catch (erreur) {
    await effacerLObjet(dossier, objet);
    throw erreur;
  }
}

/** A disk that fails for once says nothing of the file: only one that is gone isn't there. */
export async function lObjetEstLa(dossier: string, objet: string): Promise<boolean> {
  const erreur = await access(join(dossier, objet)).catch((raison: NodeJS.ErrnoException) => raison);
  return erreur?.code !== 'ENOENT';
}

/** Read as fast as the phone takes it; null when the file is gone. */
export async function lireLObjet(dossier: string, objet: string): Promise<ReadableStream<Uint8Array> | null> {
  const fichier = await open(join(dossier, objet), 'r').catch((erreur: NodeJS.ErrnoException) =>
    erreur.code === 'ENOENT' ? null : Promise.reject(erreur),
  );
  if (!fichier) return null;
  return new ReadableStream({
    async pull(flux) {
      try {
        const { buffer, bytesRead } = await fichier.read(new Uint8Array(OCTETS_PAR_LECTURE));
        if (bytesRead > 0) return flux.enqueue(buffer.subarray(0, bytesRead));
      } catch (erreur) {
        await fichier.close();
        throw erreur;
      }
      await fichier.close();
      flux.close();
    },
    cancel: () => fichier.close(),
  });
}

/** Before the first request: deletes what a crash left, uploads cut short and files whose row is gone. */
export function balayerLesObjets({ base, dossierDesFichiers }: Contexte): void {
  mkdirSync(dossierDesFichiers, { recursive: true, mode: 0o700 });
  const dossier = opendirSync(dossierDesFichiers);
  for (let entree = dossier.readSync(); entree; entree = dossier.readSync()) {
    if (NOM_D_UN_OBJET.test(entree.name) && !base.premiere('SELECT 1 FROM fichiers WHERE objet = ?', entree.name)) {
      rmSync(join(dossierDesFichiers, entree.name), { force: true });
    }
  }
  dossier.closeSync();
}
