import { PageNue } from '../../design/pages/PageNue';

export interface ProprietesDeLAtelier {
  retour: string;
  onRetour: () => void;
  onOuvrirMaison: (id: string) => void;
  onRevoirLePremierLancement: () => void;
}

export function Atelier({ retour, onRetour }: ProprietesDeLAtelier) {
  return <PageNue titre="L'atelier" retour={retour} onRetour={onRetour} />;
}
