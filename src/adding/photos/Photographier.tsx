import { PageNue } from '../../design/pages/PageNue';
import type { ModeDeLaPhoto } from '../../store/app/settings';
import type { PileDesPhotos } from './usePileDesPhotos';

/** What was read on a cover. With `rienLu` there is nothing else. */
export interface CouvertureLue {
  texte: string;
  /** The title alone, searched when the whole finds nothing. */
  repli?: string;
  /** The photo, small enough to be shown without a file. */
  vignette?: string;
  edition?: { editeur?: string; collection?: string };
  rienLu?: boolean;
}

export interface ProprietesDePhotographier {
  onRetour: () => void;
  onChercher: () => void;
  /** A shelf has no single cover to read. */
  onLu?: (lue: CouvertureLue) => void;
  pile?: PileDesPhotos;
  onVoirLesLivres?: () => void;
  /** Opened again from the summary of the pile. */
  retourAuBilan?: boolean;
  modeDeDepart?: ModeDeLaPhoto;
  onChangerDeMode?: (mode: ModeDeLaPhoto) => void;
  etagere?: { nom: string } | null;
}

export function Photographier({ onRetour }: ProprietesDePhotographier) {
  return <PageNue titre="Photographier" onRetour={onRetour} />;
}
