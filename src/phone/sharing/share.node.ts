import { declareAbsent, garderPourLeBanc } from '../bench';
import type { OptionsDuPartage } from './share';

export async function estLa(): Promise<boolean> {
  return !declareAbsent('share');
}

export async function partagerLeFichier(adresse: string, { type }: OptionsDuPartage): Promise<void> {
  garderPourLeBanc('share', { adresse, type });
}

export async function partagerLeTexte(texte: string): Promise<void> {
  garderPourLeBanc('share', { texte });
}
