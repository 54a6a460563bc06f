import { declareAbsent, garderPourLeBanc } from '../bench';
import { telechargerDansLeNavigateur } from './download';
import type { OptionsDuPartage } from './share';

export async function estLa(): Promise<boolean> {
  return !declareAbsent('share');
}

export async function partagerLeFichier(adresse: string, { type }: OptionsDuPartage): Promise<void> {
  garderPourLeBanc('share', { adresse, type });
  telechargerDansLeNavigateur(adresse, type);
}

/** Some browsers have no share sheet: the text then waits in the clipboard. */
export async function partagerLeTexte(texte: string): Promise<void> {
  garderPourLeBanc('share', { texte });
  if (!('share' in navigator)) return (navigator as Navigator).clipboard.writeText(texte);
  try {
    await navigator.share({ text: texte });
  } catch (erreur) {
    // A reader who closes the share sheet ends the share, as on a phone.
    if (!(erreur instanceof DOMException && erreur.name === 'AbortError')) throw erreur;
  }
}
