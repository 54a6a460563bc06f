/** The printed notebook: an A4 page, always in the light colours. Lengths in CSS pixels. */
export const PAGE_DU_PDF = {
  papier: '#F7F1E6',
  /** Behind a note. */
  note: '#F0E8D9',
  encre: '#241915',
  /** The traces themselves, and what stands under a photo. */
  lecture: '#51443B',
  gris: '#6E6055',
  cuivre: '#B04A2E',
  reglure: '#E2D4BE',
  cotes: 56,
  haut: 52,
  bas: 60,
} as const;
