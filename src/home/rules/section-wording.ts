import type { FicheDeLaPile, Rubrique } from './section-order';

export const NOMS_DES_RUBRIQUES: Readonly<Record<Rubrique | FicheDeLaPile, string>> = {
  lecture: 'Entre les pages',
  pile: 'La pile de fiches',
  envies: 'Tes envies',
  cartographie: 'La cartographie de tes lectures',
  nouveauxVenus: 'Nouveaux venus',
  trouver: 'Trouver une lecture',
  decouverte: 'Au fil de tes livres',
  auFil: 'Ce jour a vu naître',
};
