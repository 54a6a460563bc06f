import { useEffect } from 'react';
import type { FaconsDAjouter } from '../../adding/rules/ways-to-add';
import type { Arrivee } from './PremierLancement';

export interface ProprietesDeLApplicationVide extends FaconsDAjouter {
  /** Answers the sentence to show, or an empty text. */
  onImporterUneListe: () => Promise<string>;
  arrivee?: Arrivee | null;
  onArriveeVue: () => void;
  onPasser: () => void;
}

/** It has nothing to say yet: the reader finds the tabs, even with an empty library. */
export function ApplicationVide({ onPasser }: ProprietesDeLApplicationVide) {
  useEffect(onPasser, []);
  return null;
}
