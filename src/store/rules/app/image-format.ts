/** The two forms of an image: tall for a story, square for everything else. */
export type FormatDImage = 'story' | 'carre';

/** The remembered format. A text share is never remembered: the sheet opens on an image. */
export function formatDuPartage(valeur: unknown): FormatDImage {
  return valeur === 'carre' ? 'carre' : 'story';
}
