import { setStringAsync } from 'expo-clipboard';
import { garderPourLeBanc } from '../bench';

export async function copier(texte: string): Promise<boolean> {
  garderPourLeBanc('clipboard', texte);
  try {
    return await setStringAsync(texte);
  } catch {
    return false;
  }
}
