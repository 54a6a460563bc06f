import { requireNativeModule } from 'expo';
import { adresseDe, CACHE, lister, supprimer } from '../data/files';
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

/** Where Android leaves the photo that comes before any script runs, as `plugins/picked-photo.ts` tells it to. */
const AVANT_LES_SCRIPTS = adresseDe(CACHE, 'photo-choisie');
const EN_CHEMIN = /\.part$/;

/** In milliseconds: a photo may still be on its way from the web. */
const PATIENCE = 30_000;
const ENTRE_DEUX_REGARDS = 200;

async function venueAvantLesScripts(): Promise<{ uri: string }[]> {
  for (let attente = 0; attente < PATIENCE; attente += ENTRE_DEUX_REGARDS) {
    const venues = lister(AVANT_LES_SCRIPTS);
    if (!venues.some(({ nom }) => EN_CHEMIN.test(nom))) return venues.map(({ adresse }) => ({ uri: adresse }));
    await new Promise((regarder) => setTimeout(regarder, ENTRE_DEUX_REGARDS));
  }
  return [];
}

/** One that nobody took must not come in the place of another. */
function oublierCelleDAvant(): void {
  try {
    supprimer(AVANT_LES_SCRIPTS);
  } catch {
    // Nearly always, there is none.
  }
}

/** A copy in the cache folder, which may be moved; empty when the reader cancels or the picker fails. */
export async function choisir(carre: boolean): Promise<string> {
  oublierCelleDAvant();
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
    // The picker itself only knows of an activity that ended while the scripts lived on.
    const laissee = await choix().getPendingResultAsync();
    return await laPremiere(laissee && 'assets' in laissee ? laissee.assets : await venueAvantLesScripts());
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
