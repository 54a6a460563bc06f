import { PageNue } from '../design/pages/PageNue';
import { ONGLETS } from '../design/tokens/tabs';

export interface ProprietesDesReglages {
  pageDeDepart?: 'reglages' | 'toi';
  onRetour: () => void;
  onOuvrirAtelier: () => void;
  onOuvrirCartographie: () => void;
  onChange: () => void;
  /** Answers the sentence to show, or an empty text. */
  onImporterUneListe: () => Promise<string>;
  onToutEstEfface: () => void;
  onBibliothequeVidee: () => void;
}

export function Reglages({ onRetour }: ProprietesDesReglages) {
  return <PageNue titre="Réglages" retour={ONGLETS.accueil.libelle} onRetour={onRetour} />;
}
