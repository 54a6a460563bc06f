import { PageNue } from '../../design/pages/PageNue';
import type { EntreeDuCarnet } from '../../store/rules/records';

export interface ProprietesDeLaTrace {
  entree: EntreeDuCarnet;
  retour: string;
  /** With a menu of actions in place of a copy button. */
  avecMenu?: boolean;
  onRetour: () => void;
  onOuvrirLivre: () => void;
  onVoirLesTraces: () => void;
  onModifier: () => void;
  onRetirer: () => void;
}

export function Trace({ entree, retour, onRetour }: ProprietesDeLaTrace) {
  return <PageNue titre={entree.livreTitre} retour={retour} onRetour={onRetour} />;
}
