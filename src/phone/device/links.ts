import { Linking } from 'react-native';
import { leLienEstADire } from './activity';
import { peutSOuvrir } from './link-kinds';

/** Not asked beforehand: the phone denies that it can open mail and map links, and then opens them. */
export async function ouvrir(adresse: string): Promise<boolean> {
  if (!peutSOuvrir(adresse)) return false;
  try {
    await Linking.openURL(adresse);
    return true;
  } catch {
    return false;
  }
}

/** The app's own page in the phone's settings. */
export async function ouvrirLesReglages(): Promise<void> {
  try {
    await Linking.openSettings();
  } catch {
    // The reader stays where they are.
  }
}

/** Tells first the link that opened the app, once, then those that come while it is open. */
export function suivreLesLiens(onLien: (adresse: string) => void): () => void {
  let suivi = true;
  const ecoute = Linking.addEventListener('url', ({ url }) => onLien(url));
  Linking.getInitialURL().then(
    (premier) => {
      if (suivi && leLienEstADire() && premier) onLien(premier);
    },
    () => {},
  );
  return () => {
    suivi = false;
    ecoute.remove();
  };
}
