import { Linking } from 'react-native';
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

let premierDit = false;

/** Tells first the link that opened the app, once for the whole run, then those that come while it runs. */
export function suivreLesLiens(onLien: (adresse: string) => void): () => void {
  let suivi = true;
  const ecoute = Linking.addEventListener('url', ({ url }) => onLien(url));
  Linking.getInitialURL().then(
    (premier) => {
      if (!suivi || !premier || premierDit) return;
      premierDit = true;
      onLien(premier);
    },
    () => {},
  );
  return () => {
    suivi = false;
    ecoute.remove();
  };
}
