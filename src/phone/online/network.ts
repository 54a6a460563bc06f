import { requireOptionalNativeModule } from 'expo';

export interface ReseauDuTelephone {
  type?: string;
  isConnected?: boolean;
  isInternetReachable?: boolean;
}

export function estLa(): boolean {
  return requireOptionalNativeModule('ExpoNetwork') !== null;
}

/** Nothing when the phone itself doesn't know: its library would then say "offline". */
export async function lire(): Promise<ReseauDuTelephone | null> {
  try {
    const { getNetworkStateAsync, NetworkStateType } = require('expo-network') as typeof import('expo-network');
    const etat = await getNetworkStateAsync();
    return etat.type === NetworkStateType.UNKNOWN ? null : etat;
  } catch {
    return null;
  }
}
