import { PageNue } from '../design/pages/PageNue';

/** What the tab keeps while other pages cover it. */
const memoire = { defilement: 0, recherche: null as string | null, defilementDesResultats: 0 };

export function oublierLesEtageres(): void {
  memoire.defilement = 0;
}

export function oublierLaRechercheDesEtageres(): void {
  memoire.recherche = null;
  memoire.defilementDesResultats = 0;
}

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
