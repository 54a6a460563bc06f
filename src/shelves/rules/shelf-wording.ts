export const SUR_AUCUNE_ETAGERE = 'Sur aucune étagère.';
export const PHRASE_DE_L_ETAGERE_VIDEE = 'L’étagère sera vide. Tes livres restent dans ta bibliothèque.';
export const PHRASE_DU_CHOIX_SANS_LIVRE = 'Ta bibliothèque attend ses premiers livres.';
