import { PageNue } from '../../design/pages/PageNue';
import type { PileDesPhotos } from '../photos/usePileDesPhotos';
import type { apportsDeLImport, LigneImportee, souhaitsDeLImport } from '../rules/import-table';
import type { CodeLu } from '../rules/scan';

/** What the visit wrote. */
export interface TotauxDuBilan {
  livres?: number;
  editions?: number;
  envies?: number;
}

export interface ProprietesDuBilan {
  /** The codes of a scanned pile. */
  lues?: readonly CodeLu[];
  /** The rows of a list. */
  importees?: readonly LigneImportee[];
  souhaits?: ReturnType<typeof souhaitsDeLImport>;
  apports?: ReturnType<typeof apportsDeLImport>;
  /** The spines of the photos. */
  pile?: PileDesPhotos;
  /** The shelf that they fill. */
  etagere?: { id: string; nom: string } | null;
  titre?: string;
  /** The message is empty when the reader simply left. */
  onFini: (totaux: TotauxDuBilan, message: string) => void;
  onReprendre?: () => void;
  onChercher?: (cle: string, texte: string, repli?: string) => void;
  onSaisirALaMain?: () => void;
}

export function Bilan({ titre = 'Les livres scannés', onFini }: ProprietesDuBilan) {
  return <PageNue titre={titre} onRetour={() => onFini({}, '')} />;
}
