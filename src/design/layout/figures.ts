import type { FontVariant } from 'react-native';

/** Figures of equal width, so that counts and lengths of time stay in column. */
export const CHIFFRES_ALIGNES: FontVariant[] = ['tabular-nums'];

export const PETITES_CAPITALES: FontVariant[] = ['small-caps'];
