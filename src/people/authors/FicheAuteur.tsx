import { PageNue } from '../../design/pages/PageNue';
import type { DepartDeLaVeine } from '../../discovery/rules/vein';
import type { MemoireDeFiche } from '../../shell/rules/card-stack';

export interface ProprietesDeLaFicheAuteur {
  auteurId: string;
  provenance: string;
  memoire?: MemoireDeFiche;
  onRetour: () => void;
  onOuvrirLivre: (id: string, retour?: string) => void;
  onDecouvrir: (depart: { veine: true; modele: DepartDeLaVeine }, retour?: string) => void;
  onChange: () => void;
  /** The record is gone; these are the files that it leaves. */
  onSupprime: (photos?: readonly string[]) => void;
}

export function FicheAuteur({ provenance, onRetour }: ProprietesDeLaFicheAuteur) {
  return <PageNue titre="Fiche auteur" retour={provenance} onRetour={onRetour} />;
}
