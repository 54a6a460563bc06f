import { ecrire, lireLesOctets } from '../data/files';
import type { Envoi, Reception } from './transfers';

const messageDe = (erreur: unknown) => ({ message: erreur instanceof Error ? erreur.message : String(erreur) });

export async function envoyerLeFichier(
  fichier: string,
  adresse: string,
  entetes: Record<string, string>,
): Promise<Envoi> {
  try {
    const corps = new Blob([new Uint8Array(lireLesOctets(fichier))]);
    const reponse = await fetch(adresse, { method: 'PUT', headers: entetes, body: corps });
    return { statut: reponse.status, texte: await reponse.text() };
  } catch (erreur) {
    return messageDe(erreur);
  }
}

export async function telecharger(
  adresse: string,
  fichier: string,
  entetes: Record<string, string> = {},
  octets: number | null = null,
): Promise<Reception> {
  try {
    const reponse = await fetch(adresse, { headers: entetes });
    if (!reponse.ok) return { message: `The server answered ${reponse.status}.` };
    const recus = new Uint8Array(await reponse.arrayBuffer());
    if (octets !== null && recus.length !== octets) return { message: 'Something else came in place of the file.' };
    ecrire(fichier, recus);
    return { fichier };
  } catch (erreur) {
    return messageDe(erreur);
  }
}
