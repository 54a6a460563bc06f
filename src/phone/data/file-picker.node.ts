import { reponseDuBanc } from '../bench';
import { copieDuFichierChoisi } from './chosen-file';
import type { FichierChoisi } from './file-picker';

export async function choisirUnFichier(): Promise<FichierChoisi | null> {
  const choisi = reponseDuBanc('file-picker');
  return choisi ? copieDuFichierChoisi(choisi.nom, choisi.contenu) : null;
}
