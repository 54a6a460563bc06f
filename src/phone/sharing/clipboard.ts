import { requireOptionalNativeModule } from 'expo';

export function estLa(): boolean {
  return requireOptionalNativeModule('ExpoClipboard') !== null;
}

export async function copier(texte: string): Promise<boolean> {
  try {
    const { setStringAsync }: typeof import('expo-clipboard') = require('expo-clipboard');
    return await setStringAsync(texte);
  } catch {
    return false;
  }
}
