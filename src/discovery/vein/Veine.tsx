import { PageNue } from '../../design/pages/PageNue';
import type { MemoireDeFiche } from '../../shell/rules/card-stack';
import type { DepartDeLaVeine } from '../rules/vein';

export interface ProprietesDeLaVeine {
  modele: DepartDeLaVeine;
  retour: string;
  memoire?: MemoireDeFiche;
  onRetour: () => void;
  onChercherUnLivre: (titre: string) => void;
}

export function Veine({ retour, onRetour }: ProprietesDeLaVeine) {
  return <PageNue titre="Dans la même veine" retour={retour} onRetour={onRetour} />;
}
