import { type Commences, ceQuiEtaitCommence, useCommence } from '../../store/app/begun';
import { listeDepuisJson, objetDuJson, selonLeModele } from '../../store/rules/json';
import type { Lignes } from '../rules/batch-line';
import { AUCUNE_ENTREE, type Entrees } from '../rules/batch-wording';
import type { LigneImportee } from '../rules/import-table';
import { codesLaisses, importeesLaissees, lignesLaissees } from '../rules/lines-left';
import type { CodeLu } from '../rules/scan';
import { sansCeQuiEstEcrit } from './useBilan';

const CODES = 'codes lus';
const LISTE = 'liste importée';

/** What the reader has made of the codes or of the list. */
interface LotEnCours {
  lignes: Lignes;
  /** Keys of the lines that were filed once: the reader decides from then on. */
  servies: ReadonlySet<string>;
  entrees: Entrees;
}

interface Origine {
  lues?: readonly CodeLu[];
  importees?: readonly LigneImportee[];
}

function lotLaisse({ lignes, servies, entrees }: Commences): LotEnCours | null {
  const laissees = lignesLaissees(lignes);
  if (laissees.length === 0) return null;
  return {
    lignes: laissees,
    servies: new Set(listeDepuisJson(servies)),
    entrees: selonLeModele(AUCUNE_ENTREE, objetDuJson(entrees)),
  };
}

/**
 * The review of a batch. `lire` answers null while its lines aren't there yet. Answers what was lost when the phone ended
 * the app.
 */
export function useLotCommence(origine: Origine, lire: () => LotEnCours | null): LotEnCours | null {
  const garder = () => {
    const lot = lire();
    if (!lot) return origine;
    const lignes = sansCeQuiEstEcrit(lot.lignes);
    return lignes.length === 0 ? null : { ...origine, ...lot, lignes, servies: [...lot.servies] };
  };
  return useCommence(origine.importees ? LISTE : CODES, garder, lotLaisse);
}

/** The pile of the scanner, which comes back as its review. */
export function usePileDeCodes(lues: readonly CodeLu[]): void {
  useCommence(CODES, () => (lues.length > 0 ? { lues } : null));
}

/** For the router, which opens their review again; null without any. */
export function codesAVoir(): CodeLu[] | null {
  const codes = codesLaisses(objetDuJson(ceQuiEtaitCommence()[CODES])?.lues);
  return codes.length > 0 ? codes : null;
}

export function importeesAVoir(): LigneImportee[] | null {
  const importees = importeesLaissees(objetDuJson(ceQuiEtaitCommence()[LISTE])?.importees);
  return importees.length > 0 ? importees : null;
}
