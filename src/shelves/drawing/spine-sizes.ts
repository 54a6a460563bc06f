/** How the spines of a realistic shelf are finished: a title always falls on the same one. */
export const EDITIONS_DES_DOS = ['creme', 'creme', 'blanc', 'relie', 'relie'] as const;

/** With this much room at the end of a row, its last book leans. */
export const VIDE_POUR_PENCHER = 40;

export const LIVRES_PAR_RANG_DE_VITRINE = 4;
/** A showcase that holds more scrolls, still on as many rows. */
export const RANGS_DE_VITRINE_AU_PLUS = 2;
