import { Platform, TurboModuleRegistry } from 'react-native';
import { uneFoisPartie } from '../departing-window';
import { suivreLEtat } from '../device/app-state';
import { ramenerDansLeCache } from '../into-cache';

type Numerisation = typeof import('react-native-document-scanner-plugin');

const ATTENTE_AU_RETOUR = 2_000;

/** On Android the scanner belongs to Google's services, which some phones don't have. */
export function estLa(): boolean {
  try {
    if (TurboModuleRegistry.get('DocumentScanner') === null) return false;
    if (Platform.OS !== 'android') return true;
    const { CameraView }: typeof import('expo-camera') = require('expo-camera');
    return CameraView.isModernBarcodeScannerAvailable === true;
  } catch {
    return false;
  }
}

/** Android's scanner says nothing when it ends badly: the app being back for a while is then the answer. */
function quandLAppEstRevenue(): { attente: Promise<null>; oublier: () => void } {
  let minuterie: ReturnType<typeof setTimeout> | undefined;
  let oublier = () => {};
  const attente = new Promise<null>((repondre) => {
    const nePlusSuivre = suivreLEtat((etat) => {
      clearTimeout(minuterie);
      if (etat === 'active') minuterie = setTimeout(() => repondre(null), ATTENTE_AU_RETOUR);
    });
    oublier = () => {
      clearTimeout(minuterie);
      nePlusSuivre();
    };
  });
  return { attente, oublier };
}

/** The pages in the order taken, in the cache folder; none when the reader cancels or the scanner fails. */
export async function scanner(): Promise<string[]> {
  const retour = Platform.OS === 'android' ? quandLAppEstRevenue() : null;
  try {
    const { default: numerisation }: Numerisation = require('react-native-document-scanner-plugin');
    const demande = uneFoisPartie(
      numerisation.scanDocument({ croppedImageQuality: 100 }),
      ({ status }) => status === 'cancel',
    );
    const reponse = await (retour ? Promise.race([demande, retour.attente]) : demande);
    const pages = (reponse?.scannedImages ?? []).filter((page) => page !== '');
    // An iPhone leaves them among the documents, for ever.
    return pages.map((page) => ramenerDansLeCache(page, 'page', '.jpg'));
  } catch {
    return [];
  } finally {
    retour?.oublier();
  }
}
