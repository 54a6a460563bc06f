import { PageNue } from '../../design/pages/PageNue';

export interface ProprietesDeLaNaissance {
  retour: string;
  onRetour: () => void;
  onOuvrirLivre: (id: string) => void;
  onOuvrirAuteur: (id: string) => void;
}

export function Naissance({ retour, onRetour }: ProprietesDeLaNaissance) {
  return <PageNue titre="Ce jour a vu naître" retour={retour} onRetour={onRetour} />;
}
