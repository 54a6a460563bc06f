import { PageNue } from '../../design/pages/PageNue';

export interface ProprietesDeLaMobilisation {
  retour: string;
  onRetour: () => void;
  onOuvrirLivre: (id: string) => void;
  onChange: () => void;
  onAllerALaSeance: () => void;
}

export function Mobilisation({ retour, onRetour }: ProprietesDeLaMobilisation) {
  return <PageNue titre="Livres offerts" retour={retour} onRetour={onRetour} />;
}
