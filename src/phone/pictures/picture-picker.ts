import { requireNativeModule } from 'expo';
import { AppState } from 'react-native';
import { adresseDe, CACHE, lister, supprimer } from '../data/files';
import { uneFoisPartie } from '../departing-window';
import { numeroDeLActivite } from '../device/activity';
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

/** The activity that the picker was opened from, until it answers. */
let ouvertDepuis: number | null = null;

/**
 * Android's picker answers to the activity that it was opened from. Once that one has gone, it takes every other wish for
 * one that was given up, as long as these scripts live.
 */
export const leChoixEstBloque = () => ouvertDepuis !== null && ouvertDepuis !== numeroDeLActivite();

async function reponseDuChoix<R extends { canceled: boolean }>(attendue: Promise<R>): Promise<R> {
  const seul = ouvertDepuis === null;
  ouvertDepuis ??= numeroDeLActivite();
  try {
    return await uneFoisPartie(attendue, ({ canceled }) => canceled);
  } finally {
    if (seul) ouvertDepuis = null;
  }
}

/** Where Android leaves the photo that comes with a new activity, as `plugins/picked-photo.ts` tells it to. */
const AVEC_L_ACTIVITE = adresseDe(CACHE, 'photo-choisie');
const EN_CHEMIN = /\.part$/;

/** In milliseconds: a photo may still be on its way from the web. */
const PATIENCE = 30_000;
const ENTRE_DEUX_REGARDS = 200;

/** The photo comes just before. Scripts that outlived the last activity may well draw in the new one earlier. */
function quandLAppEstDevant(): Promise<void> {
  return new Promise((suite) => {
    if (AppState.currentState === 'active') return suite();
    const ecoute = AppState.addEventListener('change', (etat) => {
      if (etat !== 'active') return;
      ecoute.remove();
      suite();
    });
  });
}

async function venueAvecLActivite(): Promise<{ uri: string }[]> {
  await quandLAppEstDevant();
  for (let attente = 0; attente < PATIENCE; attente += ENTRE_DEUX_REGARDS) {
    const venues = lister(AVEC_L_ACTIVITE);
    if (!venues.some(({ nom }) => EN_CHEMIN.test(nom))) return venues.map(({ adresse }) => ({ uri: adresse }));
    await new Promise((regarder) => setTimeout(regarder, ENTRE_DEUX_REGARDS));
  }
  return [];
}

/** One that nobody took must not come in the place of another. */
export function oublierCelleDAvant(): void {
  try {
    supprimer(AVEC_L_ACTIVITE);
  } catch {
    // Nearly always, there is none.
  }
}

/** A copy in the cache folder, which may be moved; empty when the reader cancels or the picker fails. */
export async function choisir(carre: boolean): Promise<string> {
  oublierCelleDAvant();
  try {
    const { assets } = await reponseDuChoix(choix().launchImageLibraryAsync(carre ? AU_CARRE : OPTIONS));
    return await laPremiere(assets);
  } catch {
    return '';
  }
}

/**
 * What the reader chose while the phone ended the app, or its activity alone; handed over once, and empty when there is
 * nothing. The picker isn't asked: it may give one that was chosen long before.
 */
export async function choisieAvantLaFin(): Promise<string> {
  try {
    return await laPremiere(await venueAvecLActivite());
  } catch {
    return '';
  }
}

export async function prendreAuCarre(): Promise<{ adresse: string; refusee: boolean }> {
  try {
    const { launchCameraAsync, requestCameraPermissionsAsync } = choix();
    if (!(await requestCameraPermissionsAsync()).granted) return { adresse: '', refusee: true };
    const { assets } = await reponseDuChoix(launchCameraAsync(AU_CARRE));
    return { adresse: await laPremiere(assets), refusee: false };
  } catch {
    return { adresse: '', refusee: false };
  }
}
