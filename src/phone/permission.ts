import type { Droit } from './types';

/** The answer of the libraries that ask the reader for a right. */
export function enDroit(reponse: { granted: boolean; canAskAgain: boolean }): Droit {
  if (reponse.granted) return 'donne';
  return reponse.canAskAgain ? 'demandable' : 'refuse';
}
