import { PageNue } from '../../design/pages/PageNue';
import type { MemoireDeFiche } from '../../shell/rules/card-stack';
import type { MaisonsReunies } from '../../store/people/joining-publishers';

export interface ProprietesDeLaFicheMaison {
  maisonId: string;
  provenance: string;
  memoire?: MemoireDeFiche;
  onRetour: () => void;
  onOuvrirLivre: (id: string, retour?: string) => void;
  onOuvrirCollection: (nom: string, retour: string) => void;
  onChange: () => void;
  onReunie: (reunion: MaisonsReunies) => void;
  /** The record is gone; these are the files that it leaves. */
  onSupprime: (photos?: readonly string[]) => void;
}

export function FicheMaison({ provenance, onRetour }: ProprietesDeLaFicheMaison) {
  return <PageNue titre="Fiche maison" retour={provenance} onRetour={onRetour} />;
}
