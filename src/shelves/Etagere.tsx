import { PageNue } from '../design/pages/PageNue';
import type { ActionDuMessage } from '../design/rules/message-action';
import { chargerEtagere } from '../store/shelves/shelves';

export interface ProprietesDeLEtagere {
  etagereId: string;
  /** Each change reads the shelf again. */
  rafraichissement: number;
  versLeLivre?: string | null;
  onArriveAuLivre: () => void;
  onRetour: () => void;
  onOuvrirLivre: (id: string, retour?: string) => void;
  onAjouterDesLivres: () => void;
  onMessage: (texte: string, action?: ActionDuMessage) => void;
  onSupprimee: () => void;
}

export function Etagere({ etagereId, onRetour }: ProprietesDeLEtagere) {
  return <PageNue titre={chargerEtagere(etagereId)?.nom ?? ''} onRetour={onRetour} />;
}
