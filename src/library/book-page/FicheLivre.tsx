import { PageNue } from '../../design/pages/PageNue';
import type { DepartDeLaVeine } from '../../discovery/rules/vein';
import type { MemoireDeFiche } from '../../shell/rules/card-stack';
import type { LivreEnBase } from '../../store/rules/records';

/** A view asked from outside the page; a new `n` makes it a new request. */
export interface VueDemandee {
  vue: 'fiche' | 'carnet';
  n: number;
}

export interface ProprietesDeLaFicheLivre {
  livre: LivreEnBase;
  retour: string;
  onRetour: () => void;
  onOuvrirAuteur: (id: string, retour?: string) => void;
  onOuvrirMaison: (id: string, retour?: string) => void;
  onOuvrirCollection: (maisonId: string, nom: string, retour: string) => void;
  onOuvrirEtagere: (id: string) => void;
  onOuvrirTrace: (id: string, retour?: string) => void;
  traceAModifier?: string | null;
  onTraceModifiee: () => void;
  /** `avecLesFiches`: also the persons and publishers left without any book. */
  onSupprimer: (choix: { avecLesFiches: boolean }) => void;
  onSupprimerLEnvie: () => void;
  onDecouvrir?: (depart: { veine: true; modele: DepartDeLaVeine }, retour?: string) => void;
  onChange: () => void;
  onEdition: (enEdition: boolean) => void;
  onAllerALaSeance: () => void;
  surLeCarnet?: boolean;
  vueDemandee?: VueDemandee | null;
  surLesEtageres?: boolean;
  memoire?: MemoireDeFiche;
  finDeLecture?: boolean;
  /** Why this book is proposed today. */
  pourquoiDuJour?: string | null;
}

export function FicheLivre({ livre, retour, onRetour }: ProprietesDeLaFicheLivre) {
  return <PageNue titre={livre.titre} retour={retour} onRetour={onRetour} />;
}
