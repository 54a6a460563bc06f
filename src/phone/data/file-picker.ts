import { requireNativeModule } from 'expo';

export interface FichierChoisi {
  /** A copy in the cache folder, to be deleted once read. */
  adresse: string;
  nom: string;
}

/** Nothing when the reader gives up; a failure throws. */
export async function choisirUnFichier(): Promise<FichierChoisi | null> {
  // Throws where it is missing; the library would end the app while it loads.
  requireNativeModule('ExpoDocumentPicker');
  const { getDocumentAsync } = require('expo-document-picker') as typeof import('expo-document-picker');
  const { assets } = await getDocumentAsync({ type: '*/*', copyToCacheDirectory: true });
  const choisi = assets?.[0];
  return choisi ? { adresse: choisi.uri, nom: choisi.name } : null;
}
