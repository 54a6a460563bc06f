import { requireOptionalNativeModule } from 'expo';
import { auPlus } from '../give-up';

type Localisation = typeof import('expo-location');

export interface Position {
  latitude: number;
  longitude: number;
}

const ATTENTE_DE_LA_POSITION = 10_000;

function localisation(): Localisation {
  return require('expo-location');
}

export function estLa(): boolean {
  return requireOptionalNativeModule('ExpoLocation') !== null;
}

export async function demanderLeDroit(): Promise<boolean> {
  return (await localisation().requestForegroundPermissionsAsync()).granted;
}

/** The last one that any application asked for, when it isn't older than `ageAuPlus` ms. */
export async function derniere(ageAuPlus: number): Promise<Position | null> {
  const trouvee = await localisation().getLastKnownPositionAsync({ maxAge: ageAuPlus });
  return trouvee && { latitude: trouvee.coords.latitude, longitude: trouvee.coords.longitude };
}

/** Never asks the reader to switch anything on, and gives up after 10 s. */
export async function courante(): Promise<Position | null> {
  const { Accuracy, getCurrentPositionAsync } = localisation();
  const demande = getCurrentPositionAsync({ accuracy: Accuracy.Low, mayShowUserSettingsDialog: false });
  const trouvee = await auPlus(ATTENTE_DE_LA_POSITION, demande, null);
  return trouvee && { latitude: trouvee.coords.latitude, longitude: trouvee.coords.longitude };
}
