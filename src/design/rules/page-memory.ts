/** What a page wants back when the reader returns to it: it alone writes this. */
export type MemoireDeFiche = Record<string, unknown>;

/** Where a page remembers a text that is being written right on it. The router looks at these, and at nothing else. */
export const TEXTES_EN_COURS = {
  impression: 'impressionEnCours',
  resume: 'resumeEnCours',
  biographie: 'biographieEnCours',
  presentation: 'presentationEnCours',
} as const;
