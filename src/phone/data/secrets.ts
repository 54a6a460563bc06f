import { requireOptionalNativeModule } from 'expo';
import { file } from './queue';

/** A slow reading that began before a sign-out must not bring the session back: the calls wait for each other. */
const aSonTour = file();

function coffre(): typeof import('expo-secure-store') {
  return require('expo-secure-store');
}

/** A phone set up from this one's backup must not inherit its secrets. */
const options = () => ({ keychainAccessible: coffre().AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY });

export function estLa(): boolean {
  return requireOptionalNativeModule('ExpoSecureStore') !== null;
}

/** Nothing at all when the reading failed, which isn't the same as no value. */
export function lire(cle: string): Promise<{ valeur: string | null } | null> {
  return aSonTour(async () => {
    try {
      return { valeur: await coffre().getItemAsync(cle, options()) };
    } catch {
      return null;
    }
  });
}

export function ecrire(cle: string, valeur: string): Promise<boolean> {
  return aSonTour(async () => {
    try {
      await coffre().setItemAsync(cle, valeur, options());
      return true;
    } catch {
      return false;
    }
  });
}

export function effacer(cle: string): Promise<boolean> {
  return aSonTour(async () => {
    try {
      await coffre().deleteItemAsync(cle, options());
      return true;
    } catch {
      return false;
    }
  });
}
