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

/** On the two half-width buttons. */
export const NOMS_DES_BOUTONS_DE_L_ACCUEIL = {
  envies: 'Tes envies',
  cartographie: 'Cartographie',
} as const;

/** The first section, while it shows books to read rather than a book being read. */
export const NOM_DE_LA_PILE = 'À lire ensuite';

export const PHRASE_DE_L_ACCUEIL_EN_REGLAGE =
  'Les rubriques de haut en bas, comme sur l’accueil. Glisse une poignée pour changer leur place.';
export const RIEN_A_REMETTRE = 'Rien à ajouter : toutes les rubriques sont sur l’accueil.';
export const MESSAGE_RUBRIQUE_RETIREE = 'Rubrique retirée. Tu pourras la remettre dans Réglages.';
export const MESSAGE_RUBRIQUE_REMISE = 'Rubrique remise à la fin de l’accueil.';

// For the screen reader.
export const ANNONCE_DU_MODE_MODIFIER = 'Mode Modifier. Glisse les rubriques pour changer leur place.';
export const FICHE_SUIVANTE = 'Fiche suivante';
