import { garderPourLeBanc } from '../bench';

export async function ouvrir(adresse: string): Promise<boolean> {
  garderPourLeBanc('links', adresse);
  return true;
}

export async function ouvrirLesReglages(): Promise<void> {
  garderPourLeBanc('links', 'app-settings:');
}

export function suivreLesLiens(): () => void {
  return () => {};
}
