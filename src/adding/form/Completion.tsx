import { PageNue } from '../../design/pages/PageNue';
import type { LivreDuCatalogue } from '../../store/books/adding';

/** How the book came: typed, scanned, or found by its title. */
export type ProvenanceDeLaFiche = 'creation' | 'scan' | 'saisie';

export interface ProprietesDeCompletion {
  propose: LivreDuCatalogue & { statut?: string };
  provenance: ProvenanceDeLaFiche;
  onAnnuler: () => void;
  onAjoute: (id: string, { envie }: { envie: boolean }) => void;
  onOuvrir: (livreId: string) => void;
}

export function Completion({ onAnnuler }: ProprietesDeCompletion) {
  return <PageNue titre="Saisir à la main" onRetour={onAnnuler} />;
}
