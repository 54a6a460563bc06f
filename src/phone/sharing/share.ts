import { requireOptionalNativeModule } from 'expo';
import { Share } from 'react-native';

type Partage = typeof import('expo-sharing');

export interface OptionsDuPartage {
  type: string;
  /** Apple's own name for the type. */
  uti?: string;
  titre?: string;
}

export async function estLa(): Promise<boolean> {
  if (requireOptionalNativeModule('ExpoSharing') === null) return false;
  try {
    const { isAvailableAsync }: Partage = require('expo-sharing');
    return await isAvailableAsync();
  } catch {
    return false;
  }
}

/**
 * Ends when the share sheet closes; nothing tells whether the reader shared. The other application sees the file's own
 * name. Fails while another share is open.
 */
export async function partagerLeFichier(adresse: string, options: OptionsDuPartage): Promise<void> {
  const { shareAsync }: Partage = require('expo-sharing');
  await shareAsync(adresse, { mimeType: options.type, UTI: options.uti, dialogTitle: options.titre });
}

export async function partagerLeTexte(texte: string): Promise<void> {
  await Share.share({ message: texte });
}
