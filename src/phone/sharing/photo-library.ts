import { requireOptionalNativeModule } from 'expo';

type Phototheque = typeof import('expo-media-library');

export function estLa(): boolean {
  return requireOptionalNativeModule('ExpoMediaLibraryNext') !== null;
}

/** Only to add pictures: since Android 13 this asks the reader nothing. */
export async function demanderLeDroit(): Promise<boolean> {
  const { requestPermissionsAsync }: Phototheque = require('expo-media-library');
  return (await requestPermissionsAsync(true, [])).granted;
}

export async function ranger(adresse: string): Promise<void> {
  const { Asset }: Phototheque = require('expo-media-library');
  await Asset.create(adresse);
}
