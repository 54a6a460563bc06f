import { lieuDeLaFrappe } from '../../places/ChampDuLieu';
import type { EnvieEnSaisie } from '../../places/OuLeRanger';
import { ceQuiEtaitCommence, useCommence } from '../../store/app/begun';
import { objetDuJson } from '../../store/rules/json';
import { brouillonDepuis, type LivrePropose } from '../rules/form';
import { LIVRE_A_LA_MAIN } from './useBrouillon';

interface LivreTrouve {
  /** Null while no book is found. */
  propose: LivrePropose | null;
  provenance: 'scan' | 'saisie';
}

/**
 * Where a book was found, the reader may write why they wish for it. When the phone ends the app, the book comes back in
 * the form, with these words.
 */
export function useEnvieCommencee({ propose, provenance }: LivreTrouve, { mot, lieu, attente }: EnvieEnSaisie): void {
  const lire = () => {
    const endroit = lieu ?? lieuDeLaFrappe(attente.current);
    if (!propose || (mot.trim() === '' && !endroit)) return null;
    return { ...brouillonDepuis(propose), rangement: 'envies', mot, lieu: endroit, propose, provenance };
  };
  useCommence(LIVRE_A_LA_MAIN, lire, () => null);
}

/** What the form is opened on then. */
export const livreTrouveLaisse = () => objetDuJson(ceQuiEtaitCommence()[LIVRE_A_LA_MAIN]);
