import { declareAbsent, reponseDuBanc } from '../bench';
import type { ReseauDuTelephone } from './network';

export function estLa(): boolean {
  return !declareAbsent('network');
}

/** A browser can't tell the kind: as on Wi-Fi, or photos that wait for it would never leave. */
export async function lire(): Promise<ReseauDuTelephone | null> {
  const duBanc = reponseDuBanc('network');
  if (duBanc !== undefined) return duBanc;
  const enLigne = navigator.onLine;
  return { type: enLigne ? 'WIFI' : 'NONE', isConnected: enLigne, isInternetReachable: enLigne };
}
