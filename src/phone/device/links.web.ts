import { banc, garderPourLeBanc, reponseDuBanc } from '../bench';
import { estUnePage, peutSOuvrir } from './link-kinds';

export async function ouvrir(adresse: string): Promise<boolean> {
  garderPourLeBanc('links', adresse);
  if (!peutSOuvrir(adresse)) return false;
  if (banc()) return true;
  if (estUnePage(adresse)) window.open(adresse, '_blank', 'noopener');
  else window.location.assign(adresse);
  return true;
}

/** A page can't open the browser's settings. */
export async function ouvrirLesReglages(): Promise<void> {
  garderPourLeBanc('links', 'app-settings:');
}

let premierDit = false;

export function suivreLesLiens(onLien: (adresse: string) => void): () => void {
  const premier = reponseDuBanc('links');
  if (premier === undefined || premierDit) return () => {};
  const minuterie = setTimeout(() => {
    premierDit = true;
    onLien(premier);
  }, 0);
  return () => clearTimeout(minuterie);
}
