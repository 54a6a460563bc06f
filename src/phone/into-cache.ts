import { File } from 'expo-file-system';
import { adresseDe, CACHE } from './data/files';

let ramenes = 0;

/** Some libraries leave their files elsewhere on the phone, where the app neither finds nor deletes them later. */
export function ramenerDansLeCache(adresse: string, debutDuNom: string, extension: string): string {
  const depuis = adresse.startsWith('/') ? `file://${adresse}` : adresse;
  if (depuis.startsWith(CACHE)) return depuis;
  ramenes += 1;
  const vers = adresseDe(CACHE, `${debutDuNom}-${Date.now().toString(36)}-${ramenes}${extension}`);
  const fichier = new File(depuis);
  fichier.copySync(new File(vers));
  try {
    fichier.delete();
  } catch {
    // The file belongs to another application, which only lends it.
  }
  return vers;
}
