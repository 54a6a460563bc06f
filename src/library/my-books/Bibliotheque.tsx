import { PageNue } from '../../design/pages/PageNue';
import type { FiltreDeMesLivres } from '../rules/library-filter';

type Setters = {
  [Champ in keyof FiltreDeMesLivres as `on${Capitalize<Champ>}`]: (valeur: FiltreDeMesLivres[Champ]) => void;
};

export interface ProprietesDeLaBibliotheque extends FiltreDeMesLivres, Setters {
  /** Raised to send the list back to the top. */
  remonter?: number;
  /** Refused, and it can't be asked again. */
  cameraRefusee: boolean;
  onOuvrirLivre: (id: string) => void;
  onOuvrirAuteur: (id: string) => void;
  onScanner: () => void;
  onPhotographier: () => void;
  onSaisir: () => void;
  onSaisirALaMain: () => void;
  onVoirEnvies: () => void;
  onVoirLesEnviesTrouvees: (texte: string) => void;
  onRetourCartographie: () => void;
}

export function Bibliotheque(_: ProprietesDeLaBibliotheque) {
  return <PageNue titre="Mes livres" />;
}
