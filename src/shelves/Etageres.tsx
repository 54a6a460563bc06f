import { PageNue } from '../design/pages/PageNue';

export interface ProprietesDesEtageres {
  rafraichissement: number;
  /** Each change sends the list back to its top. */
  remontee?: number;
  onOuvrirEtagere: (etagereId: string, livreId?: string) => void;
  onOuvrirLivre: (id: string, champs?: { surLesEtageres?: boolean }) => void;
  onNouvelle: () => void;
  onRanger: () => void;
}

export function Etageres(_: ProprietesDesEtageres) {
  return <PageNue titre="Mes étagères" />;
}
