/** The section of the home page, and the place to come back to from it. */
export const RUBRIQUE_AU_FIL_DE_TES_LIVRES = 'Au fil de tes livres';
export const REPERE_DE_LA_DECOUVERTE = 'Une lecture à découvrir';
export const UNE_AUTRE_IDEE = 'Une autre idée';

/** Discoveries of one day. */
export const AU_FIL_AU_PLUS = 1;

export const MOTS_DE_DECOUVRIR = {
  ajouter: 'Ajouter à mes envies',
  dansTesEnvies: 'Dans tes envies',
  ouLeTrouver: 'Où le trouver',
  pasPourMoi: 'Pas pour moi',
  veine: 'Dans la même veine',
  envieGardee: 'Ajouté à tes envies',
  ecartee: 'Écarté : il ne reviendra plus.',
} as const;

/** While the AI looks for books, and on the button that asks it to. */
export const MOTS_DE_LA_DEMANDE_DE_DECOUVERTE = {
  enCours: 'Je cherche…',
  attente: 'Encore un instant : je cherche, puis je vérifie chaque livre au catalogue.',
  veine: 'Dans la même veine',
  veineParle: 'Dans la même veine, avec l’IA.',
} as const;
