import { declareAbsent, reponseDuBanc } from '../bench';
import { telechargerDansLeNavigateur } from './download';

export function estLa(): boolean {
  return !declareAbsent('photo-library');
}

export async function demanderLeDroit(): Promise<boolean> {
  return reponseDuBanc('photo-library') ?? true;
}

export async function ranger(adresse: string): Promise<void> {
  telechargerDansLeNavigateur(adresse, 'image/png');
}
