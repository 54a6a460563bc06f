import { requireNativeModule } from 'expo';

type Choix = typeof import('expo-image-picker');

const OPTIONS = { mediaTypes: ['images' as const], quality: 0.8 };
const AU_CARRE = { ...OPTIONS, allowsEditing: true, aspect: [1, 1] as [number, number] };

/** The native half is asked for first: a library that fails while it loads ends the app, whatever catches. */
function choix(): Choix {
  requireNativeModule('ExponentImagePicker');
  return require('expo-image-picker');
}

/**
 * A copy in the cache folder, which may be moved; empty when the reader cancels or the picker fails.
 * It keeps the details of the photo, its place included: whatever leaves the phone is made anew first.
 */
export async function choisir(carre: boolean): Promise<string> {
  try {
    const { assets } = await choix().launchImageLibraryAsync(carre ? AU_CARRE : OPTIONS);
    return assets?.[0]?.uri ?? '';
  } catch {
    return '';
  }
}

export async function prendreAuCarre(): Promise<{ adresse: string; refusee: boolean }> {
  try {
    const { launchCameraAsync, requestCameraPermissionsAsync } = choix();
    if (!(await requestCameraPermissionsAsync()).granted) return { adresse: '', refusee: true };
    const { assets } = await launchCameraAsync(AU_CARRE);
    return { adresse: assets?.[0]?.uri ?? '', refusee: false };
  } catch {
    return { adresse: '', refusee: false };
  }
}
