import type { FaconsDAjouter } from '../adding/rules/ways-to-add';
import { PageNue } from '../design/pages/PageNue';
import type { DepartDeLaFiche } from '../discovery/rules/questions';
import type { DecouvertesVerifiees } from '../discovery/rules/stored';

/** A place of the library that the home page leads to. */
export type LieuDeMesLivres = 'envies' | 'aLire' | 'enCours' | 'livres';

export interface ProprietesDeLAccueil {
  onOuvrirMesEnvies: (avecAjout?: boolean) => void;
  onOuvrirLivre: (id: string, champs?: { pourquoiDuJour?: string | null }) => void;
  onOuvrirMobilisation: () => void;
  onOuvrirReglages: () => void;
  onVoirLesNouveaux: () => void;
  onOuvrirCartographie: (page?: number) => void;
  onChange: () => void;
  onAllerA: (lieu: LieuDeMesLivres) => void;
  /** Moves at every change of tab. */
  jetonDOnglet: number;
  /** The reading session fills the screen. */
  ecranDeSeance: boolean;
  onEcranDeSeance: (ouvert: boolean) => void;
  onTerminer: (livreId: string) => void;
  onOuvrirDecouverte: () => void;
  onOuvrirDecouvrir: (cle: string) => void;
  onOuvrirDecouverteSansLivre: (decouverte: { verifiees: DecouvertesVerifiees; cle: string }) => void;
  onTrouverUneLecture: (depart?: DepartDeLaFiche) => void;
  ajoutDuPremierLivre: FaconsDAjouter;
}

export function Accueil(_: ProprietesDeLAccueil) {
  return <PageNue titre="Accueil" />;
}
