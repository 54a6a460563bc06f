import { setStringAsync } from 'expo-clipboard';
import { declareAbsent, garderPourLeBanc } from '../bench';

export function estLa(): boolean {
  return !declareAbsent('clipboard');
}

export async function copier(texte: string): Promise<boolean> {
  garderPourLeBanc('clipboard', texte);
  try {
    return await setStringAsync(texte);
  } catch {
    return false;
  }
}
