import { garderPourLeBanc, reponseDuBanc } from '../bench';
import { adresseDe, CACHE, ecrire } from '../data/files';

/** A browser only opens its print window: it makes no file, unless a test prints in its place. */
export function estLa(): boolean {
  return reponseDuBanc('pdf') === true;
}

export async function imprimer(html: string): Promise<string> {
  if (!estLa()) throw new Error('A browser makes no PDF file.');
  garderPourLeBanc('pdf', html);
  const adresse = adresseDe(CACHE, 'impression.pdf');
  ecrire(adresse, html);
  return adresse;
}
