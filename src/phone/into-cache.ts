import { File } from 'expo-file-system';
import { adresseDe, CACHE, existe, supprimer } from './data/files';

let neuves = 0;

function adresseNeuve(debutDuNom: string, extension = ''): string {
  neuves += 1;
  return adresseDe(CACHE, `${debutDuNom}-${Date.now().toString(36)}-${neuves}${extension}`);
}

/** Has a new file of the cache folder filled, and answers its address. When that fails, no half of it stays. */
export async function remplirDansLeCache(
  debutDuNom: string,
  remplir: (adresse: string) => Promise<void>,
): Promise<string> {
  const adresse = adresseNeuve(debutDuNom);
  try {
    await remplir(adresse);
    return adresse;
  } catch (erreur) {
    if (existe(adresse)) supprimer(adresse);
    throw erreur;
  }
}

/** Some libraries leave their files elsewhere on the phone, where the app neither finds nor deletes them later. */
export function ramenerDansLeCache(adresse: string, debutDuNom: string, extension: string): string {
  const depuis = adresse.startsWith('/') ? `file://${adresse}` : adresse;
  if (depuis.startsWith(CACHE)) return depuis;
  const vers = adresseNeuve(debutDuNom, extension);
  const fichier = new File(depuis);
  fichier.copySync(new File(vers));
  try {
    fichier.delete();
  } catch {
    // The file belongs to another application, which only lends it.
  }
  return vers;
}
