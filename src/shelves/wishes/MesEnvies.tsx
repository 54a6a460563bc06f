import type { FaconsDAjouter } from '../../adding/rules/ways-to-add';
import { PageNue } from '../../design/pages/PageNue';
import type { ActionDuMessage } from '../../design/rules/message-action';
import type { DepartDeLaFiche } from '../../discovery/rules/questions';

export type ModeDeSelection = 'partager' | 'supprimer';

export interface ProprietesDeMesEnvies extends FaconsDAjouter {
  libelleRetour: string;
  onRetour: () => void;
  onOuvrirEnvie: (id: string) => void;
  onTrouverUneLecture: (depart?: DepartDeLaFiche) => void;
  rafraichissement: number;
  ajoutOuvert: boolean;
  onAjoutOuvert: (ouvert: boolean) => void;
  /** A wish just kept, to bring into view. */
  envieAMontrer: string | null;
  onEnvieMontree: () => void;
  onSelection: (mode: ModeDeSelection | null) => void;
  onMessage: (texte: string, action?: ActionDuMessage) => void;
  onRafraichir: () => void;
}

export function MesEnvies({ libelleRetour, onRetour }: ProprietesDeMesEnvies) {
  return <PageNue titre="Mes envies" retour={libelleRetour} onRetour={onRetour} />;
}
