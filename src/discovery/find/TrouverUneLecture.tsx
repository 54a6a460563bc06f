import { PageNue } from '../../design/pages/PageNue';
import type { MemoireDeFiche } from '../../shell/rules/card-stack';
import type { DepartDeLaFiche } from '../rules/questions';

export interface ProprietesDeTrouver {
  depart: DepartDeLaFiche | null;
  retour: string;
  memoire?: MemoireDeFiche;
  onRetour: () => void;
  onOuvrirEnvie: (id: string, retour?: string) => void;
  onChercherUnLivre: (titre: string) => void;
}

export function TrouverUneLecture({ retour, onRetour }: ProprietesDeTrouver) {
  return <PageNue titre="Trouver une lecture" retour={retour} onRetour={onRetour} />;
}
