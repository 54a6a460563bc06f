import type { FaconsDAjouter } from '../adding/rules/ways-to-add';
import type { DepartDeLaFiche } from '../discovery/rules/questions';
import type { DecouvertesVerifiees } from '../discovery/rules/stored';
import type { FeuilleDeSeance } from '../sessions/rules/session-time';

/** What the router hands to the home page. */
export interface ProprietesDeLAccueil {
  onOuvrirMesEnvies: (avecAjout?: boolean) => void;
  onOuvrirLivre: (id: string, champs?: { pourquoiDuJour?: string | null }) => void;
  onOuvrirMobilisation: () => void;
  onOuvrirReglages: () => void;
  onVoirLesNouveaux: () => void;
  onOuvrirCartographie: (page?: number) => void;
  onChange: () => void;
  /** Neither the app's opening nor another page covers this one, and no link is about to. */
  enVue: boolean;
  /** Moves at every change of tab. */
  jetonDOnglet: number;
  /** The reading session fills the screen. */
  ecranDeSeance: boolean;
  onEcranDeSeance: (ouvert: boolean) => void;
  feuilleDeSeance: FeuilleDeSeance | null;
  onFeuilleDeSeanceOuverte: () => void;
  onTerminer: (livreId: string) => void;
  onOuvrirDecouverte: () => void;
  onOuvrirDecouvrir: (cle: string) => void;
  onOuvrirDecouverteSansLivre: (decouverte: { verifiees: DecouvertesVerifiees; cle: string }) => void;
  onTrouverUneLecture: (depart: DepartDeLaFiche | null) => void;
  ajoutDuPremierLivre: FaconsDAjouter;
}
