import type { FaconsDAjouter } from '../adding/rules/ways-to-add';
import { PageNue } from '../design/pages/PageNue';
import { ONGLETS } from '../design/tokens/tabs';
import type { FiltreDeLaCartographie } from './rules/details-and-filters';

export interface ProprietesDeLaCartographie {
  onRetour: () => void;
  onOuvrirLivre: (id: string) => void;
  onFiltrer: (filtre: FiltreDeLaCartographie) => void;
  libelleRetour?: string;
  onOuvrirLeCarnet: () => void;
  ajoutDuPremierLivre?: FaconsDAjouter;
}

export function Cartographie({ libelleRetour = ONGLETS.accueil.libelle, onRetour }: ProprietesDeLaCartographie) {
  return <PageNue titre="Cartographie" retour={libelleRetour} onRetour={onRetour} />;
}
