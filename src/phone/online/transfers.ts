import { File, UploadType } from 'expo-file-system';
import { adresseDe, CACHE, deplacer, existe, supprimer, taille } from '../data/files';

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
      headers: entetes,
      // An iPhone would otherwise send it when it pleases.
      sessionType: 'foreground',
    });
    return { statut: status, texte: body };
  } catch (erreur) {
    return messageDe(erreur);
  }
}

let numero = 0;

/** Replaces the file once all of it has come: an Android phone leaves half of it when the network goes. */
export async function telecharger(
  adresse: string,
  fichier: string,
  entetes: Record<string, string> = {},
): Promise<Reception> {
  numero += 1;
  const enChemin = adresseDe(CACHE, `telechargement-${Date.now()}-${numero}`);
  try {
    await File.downloadFileAsync(adresse, new File(enChemin), { headers: entetes });
    deplacer(enChemin, fichier);
    return { fichier };
  } catch (erreur) {
    if (existe(enChemin)) supprimer(enChemin);
    return messageDe(erreur);
  }
}
