/** "refuse": the reader said no for good, only the system's settings can change it. */
export type Droit = 'inconnu' | 'donne' | 'demandable' | 'refuse';

/** In pixels, unless the function that takes it says otherwise. */
export type Taille = { largeur: number; hauteur: number };
