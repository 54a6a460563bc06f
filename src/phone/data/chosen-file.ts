import type { FichierChoisi } from './file-picker';
import { adresseDe, CACHE, creerLeDossier, ecrire } from './files.web';

let numero = 0;

/** As on a phone: a copy in the cache folder, which has lost the file's name. */
export function copieDuFichierChoisi(nom: string, contenu: string | Uint8Array): FichierChoisi {
  const dossier = adresseDe(CACHE, 'DocumentPicker');
  creerLeDossier(dossier);
  numero += 1;
  const adresse = adresseDe(dossier, `${Date.now()}-${numero}`);
  ecrire(adresse, contenu);
  return { adresse, nom };
}
