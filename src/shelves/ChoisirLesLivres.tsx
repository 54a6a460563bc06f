import { PageNue } from '../design/pages/PageNue';
import type { FiltreDeMesLivres } from '../library/rules/library-filter';

export interface ProprietesDuChoix extends Pick<FiltreDeMesLivres, 'tri' | 'sens'> {
  nom: string;
  /** In the order of the shelf. */
  dejaRanges: readonly string[];
  cameraRefusee?: boolean;
  onRanger: (livreIds: string[]) => void;
  onAnnuler: () => void;
  /** "Scanner", "Photo" or "Saisir". */
  onAjouter: (sorte: string) => void;
  onSaisirALaMain: () => void;
  onPhotographier: () => void;
}

export function ChoisirLesLivres({ nom, onAnnuler }: ProprietesDuChoix) {
  return <PageNue titre="Choisir les livres" retour={nom} onRetour={onAnnuler} />;
}
