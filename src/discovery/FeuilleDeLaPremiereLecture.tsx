import type { DecouvertesVerifiees } from './rules/stored';

export interface ProprietesDeLaPremiereLecture {
  demandee: boolean;
  /** The proposed book is now a wish. */
  onGardee: (envieId: string) => void;
  onDecouvrir: (decouverte: { verifiees: DecouvertesVerifiees; cle: string }) => void;
}

/** It has no book to propose yet, and so it never opens. */
export function FeuilleDeLaPremiereLecture(_: ProprietesDeLaPremiereLecture) {
  return null;
}
