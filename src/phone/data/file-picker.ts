import { requireNativeModule } from 'expo';
import { File } from 'expo-file-system';
import { uneFoisPartie } from '../departing-window';
import { remplirDansLeCache } from '../into-cache';
import { taille } from './files';

export interface FichierChoisi {
  /** A copy in the cache folder, to be deleted once read. */
  adresse: string;
  nom: string;
}

/** Milliseconds after which a reader wonders whether their touch was felt. */
const ATTENTE_SANS_UN_MOT = 500;

/** Nothing when the reader gives up; a failure throws. `onLent`: it is picked, and needs time to come from a drive. */
export async function choisirUnFichier(onLent?: () => void): Promise<FichierChoisi | null> {
  // Throws where it is missing; the library would end the app while it loads.
  requireNativeModule('ExpoDocumentPicker');
  const { getDocumentAsync } = require('expo-document-picker') as typeof import('expo-document-picker');
  // The picker would copy it on the thread that answers touches, however long a drive takes to send it.
  const { assets } = await uneFoisPartie(
    getDocumentAsync({ type: '*/*', copyToCacheDirectory: false }),
    ({ canceled }) => canceled,
  );
  const choisi = assets?.[0];
  if (!choisi) return null;
  const minuterie = setTimeout(() => onLent?.(), ATTENTE_SANS_UN_MOT);
  try {
    const adresse = await remplirDansLeCache('fichier-choisi', async (copie) => {
      await new File(choisi.uri).copy(new File(copie));
      if (taille(copie) === 0 && choisi.size !== 0) await copierAuFilDeLEau(choisi.uri, copie);
    });
    return { adresse, nom: choisi.name };
  } finally {
    clearTimeout(minuterie);
  }
}

/**
 * Some drives send a file through a pipe. It has no length, so that Android's quick copy ends before its first byte and
 * calls that a success. This one reads to the end, but lets no other native call be answered meanwhile.
 */
async function copierAuFilDeLEau(from: string, to: string): Promise<void> {
  const { copyAsync } = require('expo-file-system/legacy') as typeof import('expo-file-system/legacy');
  await copyAsync({ from, to });
}
