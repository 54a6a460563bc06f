/** The pages of the statistics, in the order in which they are turned. */
export const PAGES_DE_LA_CARTOGRAPHIE = {
  bilan: 1,
  pays: 2,
  langues: 3,
  temps: 4,
  genres: 5,
  auteurs: 6,
  maisons: 7,
  livre: 8,
  rythme: 9,
  recapitulatif: 10,
} as const;
