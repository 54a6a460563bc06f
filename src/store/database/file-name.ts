/** The whole library is this one file. The colour mode of a launch is read from it before the store opens. */
export const FICHIER_DE_LA_BASE = 'lectaro.db';
