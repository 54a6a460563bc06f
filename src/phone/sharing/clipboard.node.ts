import { declareAbsent, garderPourLeBanc } from '../bench';

export function estLa(): boolean {
  return !declareAbsent('clipboard');
}

export async function copier(texte: string): Promise<boolean> {
  garderPourLeBanc('clipboard', texte);
  return true;
}
