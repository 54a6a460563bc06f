import type { FaconsDAjouter } from '../../adding/rules/ways-to-add';
import { PageNue } from '../../design/pages/PageNue';
import type { FiltreDuCarnet } from '../rules/traces';

export interface ProprietesDuCarnet extends FaconsDAjouter {
  etat: FiltreDuCarnet;
  onEtat: (etat: FiltreDuCarnet) => void;
  affichage: string;
  onAffichage: (affichage: string) => void;
  /** Each change above 0 reads the notebook again. */
  rafraichissement: number;
  /** A book that waits for a new trace. */
  traceAEcrire: string | null;
  onTraceOuverte: () => void;
  traceAModifier: string | null;
  onTraceModifiee: () => void;
  onOuvrirTrace: (traceId: string) => void;
  onOuvrirLivre: (livreId: string) => void;
  onChercherDansMesLivres: (texte: string) => void;
  onMessage: (texte: string) => void;
}

export function Carnet(_: ProprietesDuCarnet) {
  return <PageNue titre="Mon carnet" />;
}
