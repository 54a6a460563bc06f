import { File, UploadType } from 'expo-file-system';
import { deplacer, taille } from '../data/files';
import { remplirDansLeCache } from '../into-cache';
import { ENTETE_DU_PROGRAMME } from './program-name';

export type Envoi = { statut: number; texte: string } | { message: string };
export type Reception = { fichier: string } | { message: string };

const messageDe = (erreur: unknown) => ({ message: erreur instanceof Error ? erreur.message : String(erreur) });

/** Sends the file's bytes with PUT, whatever the status that comes back. */
export async function envoyerLeFichier(
  fichier: string,
  adresse: string,
  entetes: Record<string, string>,
): Promise<Envoi> {
  try {
    taille(fichier);
    const { status, body } = await new File(fichier).upload(adresse, {
      httpMethod: 'PUT',
      uploadType: UploadType.BINARY_CONTENT,
      headers: { ...entetes, ...ENTETE_DU_PROGRAMME },
      // An iPhone would otherwise send it when it pleases.
      sessionType: 'foreground',
    });
    return { statut: status, texte: body };
  } catch (erreur) {
    return messageDe(erreur);
  }
}

/**
 * Replaces the file once all of it has come: an Android phone leaves half of it when the network goes. `octets`: its
 * size, if it is known. Whatever has another one is something else, such as a page that stands in for the server.
 */
export async function telecharger(
  adresse: string,
  fichier: string,
  entetes: Record<string, string> = {},
  octets: number | null = null,
): Promise<Reception> {
  // Nobody gives up, but Android receives only what could be given up on a thread of its own. On the common one, no
  // look-up, relay or session would be answered before the file is whole.
  const { signal } = new AbortController();
  try {
    await remplirDansLeCache('telechargement', async (enChemin) => {
      await File.downloadFileAsync(adresse, new File(enChemin), {
        headers: { ...entetes, ...ENTETE_DU_PROGRAMME },
        signal,
      });
      if (octets !== null && taille(enChemin) !== octets) throw new Error('Something else came in place of the file.');
      deplacer(enChemin, fichier);
    });
    return { fichier };
  } catch (erreur) {
    return messageDe(erreur);
  }
}
