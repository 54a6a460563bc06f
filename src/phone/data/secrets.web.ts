/*
 * Encrypts each secret with a single AES-GCM key and stores it in the browser's `coffre` store,
 * beside that key. Calls wait for each other in one queue, and a failure comes back as null or
 * false.
 */
import { declareAbsent } from '../bench';
import { magasin, reponseA } from './browser-storage';
import { file } from './queue';

const aSonTour = file();

/** A browser encrypts only on a page that came over a safe road: this machine, or https. */
export function estLa(): boolean {
  return !declareAbsent('secrets') && globalThis.crypto?.subtle !== undefined;
}

type Chiffre = { debut: Uint8Array<ArrayBuffer>; texte: ArrayBuffer };

/** The browser keeps the key and lends its use; nobody can read it, not even this page. */
async function cleDuCoffre(): Promise<CryptoKey> {
  // The queue matters here: two first writes side by side would each find no key and make one, and
  // the text encrypted with the replaced key could not be read again.
  const connue: CryptoKey | undefined = await reponseA(magasin('coffre').get('cle'));
  if (connue) return connue;
  const nouvelle = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
  await reponseA(magasin('coffre', 'readwrite').put(nouvelle, 'cle'));
  return nouvelle;
}

/**
 * The prefix keeps a secret named `cle` at `secret cle`, away from the key's own entry.
 */
const place = (cle: string) => `secret ${cle}`;

export function lire(cle: string): Promise<{ valeur: string | null } | null> {
  return aSonTour(async () => {
    try {
      const garde: Chiffre | undefined = await reponseA(magasin('coffre').get(place(cle)));
      if (!garde) return { valeur: null };
      const methode = { name: 'AES-GCM', iv: garde.debut };
      // Decryption throws when the text or the key isn't the one that was written, so this ends as
      // null.
      const clair = await crypto.subtle.decrypt(methode, await cleDuCoffre(), garde.texte);
      return { valeur: new TextDecoder().decode(clair) };
    } catch {
      return null;
    }
  });
}

export function ecrire(cle: string, valeur: string): Promise<boolean> {
  return aSonTour(async () => {
    try {
      // AES-GCM must not meet the same start twice under one key, so each write draws its own and
      // stores it for the reading.
      const debut = crypto.getRandomValues(new Uint8Array(12));
      const methode = { name: 'AES-GCM', iv: debut };
      const texte = await crypto.subtle.encrypt(methode, await cleDuCoffre(), new TextEncoder().encode(valeur));
      const chiffre: Chiffre = { debut, texte };
      await reponseA(magasin('coffre', 'readwrite').put(chiffre, place(cle)));
      return true;
    } catch {
      return false;
    }
  });
}

export function effacer(cle: string): Promise<boolean> {
  return aSonTour(async () => {
    try {
      await reponseA(magasin('coffre', 'readwrite').delete(place(cle)));
      return true;
    } catch {
      return false;
    }
  });
}
