import { isRunningInExpoGo, requireOptionalNativeModule } from 'expo';
import type { Taille } from '../types';

/** Loaded when needed: it throws at import where its native half is missing. */
function chargerLaBriqueDuPdf(): typeof import('expo-print') {
  return require('expo-print');
}

/** Expo Go prints it where the app may not read it. */
export function estLa(): boolean {
  return !isRunningInExpoGo() && requireOptionalNativeModule('ExpoPrint') !== null;
}

/** `page` in points. The page must carry its pictures within its text, and give its body no margin. */
export async function imprimer(html: string, page: Taille): Promise<string> {
  const { uri } = await chargerLaBriqueDuPdf().printToFileAsync({
    html,
    width: page.largeur,
    height: page.hauteur,
    margins: { top: 0, right: 0, bottom: 0, left: 0 },
    // Without it Android prints in the size that the reader chose for the phone's own texts.
    textZoom: 100,
  });
  return uri;
}
