import { PageNue } from '../../design/pages/PageNue';
import type { MemoireDeFiche } from '../../shell/rules/card-stack';

export interface ProprietesDeLaFicheCollection {
  maisonId: string;
  nom: string;
  provenance?: string;
  memoire?: MemoireDeFiche;
  onRetour: () => void;
  onOuvrirLivre: (id: string, retour?: string) => void;
  onOuvrirMaison: (id: string) => void;
}

export function FicheCollection({ nom, provenance, onRetour }: ProprietesDeLaFicheCollection) {
  return <PageNue titre={nom} retour={provenance} onRetour={onRetour} />;
}
