import type { ReactNode } from 'react';
import type { EtatDuRouteur } from '../rules/router-state';
import type { Routeur } from './router';

/** What the pages are drawn from. */
export interface Contexte {
  routeur: Routeur;
  etat: EtatDuRouteur;
  cameraRefusee: boolean;
  ouvertureFinie: boolean;
  onRecommencer: () => void;
}

/** One page of the app in its frame. */
export interface PageDessinee {
  contenu: ReactNode;
  /** Without the tab bar, and without the temporary message, which waits. */
  pleinEcran?: boolean;
  sansBarre?: boolean;
  /** Laid over the page and its bar. */
  dessus?: ReactNode;
  /** What lies over the page hides all of it. */
  couverte?: boolean;
  /** The temporary message speaks of what lies over the page, and shows over that too. */
  messageDessus?: boolean;
}
