import { requireNativeModule } from 'expo';
import { uneFoisPartie } from '../departing-window';
import { sansSesDetails } from './without-details';

type Choix = typeof import('expo-image-picker');

/** As it is, with its details: it is made lighter as it loses them. */
const OPTIONS = { mediaTypes: ['images' as const], quality: 1 };
const AU_CARRE = { ...OPTIONS, allowsEditing: true, aspect: [1, 1] as [number, number] };

/** The native half is asked for first: a library that fails while it loads ends the app, whatever catches. */
function choix(): Choix {
  requireNativeModule('ExponentImagePicker');
  return require('expo-image-picker');
}

/** Without details, the square ones included: the phone copies those of the whole photo into them. */
async function laPremiere(assets: readonly { uri: string }[] | null): Promise<string> {
  const [choisie] = assets ?? [];
  return choisie ? sansSesDetails(choisie.uri) : '';
}

const aRenonce = ({ canceled }: { canceled: boolean }) => canceled;

/** A copy in the cache folder, which may be moved; empty when the reader cancels or the picker fails. */
export async function choisir(carre: boolean): Promise<string> {
  try {
    const { assets } = await uneFoisPartie(choix().launchImageLibraryAsync(carre ? AU_CARRE : OPTIONS), aRenonce);
    return await laPremiere(assets);
  } catch {
    return '';
  }
}

/** What the reader chose while the phone ended the app; handed over once, and empty when there is nothing. */
export async function choisieAvantLaFin(): Promise<string> {
  try {
    const laissee = await choix().getPendingResultAsync();
    return laissee && 'assets' in laissee ? await laPremiere(laissee.assets) : '';
  } catch {
    return '';
  }
}

export async function prendreAuCarre(): Promise<{ adresse: string; refusee: boolean }> {
  try {
    const { launchCameraAsync, requestCameraPermissionsAsync } = choix();
    if (!(await requestCameraPermissionsAsync()).granted) return { adresse: '', refusee: true };
    const { assets } = await uneFoisPartie(launchCameraAsync(AU_CARRE), aRenonce);
    return { adresse: await laPremiere(assets), refusee: false };
  } catch {
    return { adresse: '', refusee: false };
  }
}
