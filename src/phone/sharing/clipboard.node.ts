import { garderPourLeBanc } from '../bench';

export async function copier(texte: string): Promise<boolean> {
  garderPourLeBanc('clipboard', texte);
  return true;
}
