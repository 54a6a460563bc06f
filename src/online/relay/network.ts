import { auPlus } from '../../phone/give-up';
import { estLa, lire, type ReseauDuTelephone } from '../../phone/online/network';
import { type EtatDuReseau, etatDuReseau } from '../rules/relay-answers';

/** Longer than that, and a reader would see the app wait before it says that there is no network. */
export const DELAI_DU_RESEAU = 300;

export const laBriqueDuReseauEstLa = estLa;

/** The phone's own record, for the inspector; null when it has none to give. */
export async function etatBrutDuReseau(): Promise<ReseauDuTelephone | null> {
  return estLa() ? lire() : null;
}

/** Only "sans-reseau" is a reason not to try. */
export async function lireLEtatDuReseau(delai = DELAI_DU_RESEAU): Promise<EtatDuReseau> {
  return etatDuReseau(await auPlus(delai, etatBrutDuReseau(), null));
}

/** "WIFI", "ETHERNET", "CELLULAR"…, or "UNKNOWN". */
export async function lireLeTypeDuReseau(delai = DELAI_DU_RESEAU): Promise<string> {
  return (await auPlus(delai, etatBrutDuReseau(), null))?.type ?? 'UNKNOWN';
}
