import { PageNue } from '../design/pages/PageNue';
import type { MemoireDeFiche } from '../shell/rules/card-stack';
import type { LivresEcartes } from '../store/app/suggestion-memories';
import type { DecouvertesVerifiees } from './rules/stored';

export interface ProprietesDeDecouvrir {
  cle: string;
  retour: string;
  onRetour: () => void;
  /** "Pas pour moi" was said; this takes it back. */
  onEcarte: (ecart: LivresEcartes) => void;
  onOuvrirEnvie: (id: string) => void;
  onChercherUnLivre: (titre: string) => void;
}

export function Decouvrir({ retour, onRetour }: ProprietesDeDecouvrir) {
  return <PageNue titre="À découvrir" retour={retour} onRetour={onRetour} />;
}

export interface ProprietesDesResultats {
  cle: string;
  verifiees: DecouvertesVerifiees;
  retour: string;
  memoire?: MemoireDeFiche;
  onRetour: () => void;
  onOuvrirEnvie: (id: string, retour?: string) => void;
}

export function DecouverteAvecSesResultats({ retour, onRetour }: ProprietesDesResultats) {
  return <PageNue titre="À découvrir" retour={retour} onRetour={onRetour} />;
}
