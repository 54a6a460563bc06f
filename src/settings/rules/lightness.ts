import { rvbDe } from '../../design/rules/contrast';

/** A whole percentage, as the eye weighs red, green and blue. Null for a colour that isn't "#" and six digits. */
export function clarteDe(couleur: string): number | null {
  const rvb = rvbDe(couleur);
  return rvb && Math.round((0.299 * rvb.r + 0.587 * rvb.v + 0.114 * rvb.b) / 2.55);
}

/** The grey of the same percentage: what is left of a colour for someone who can't tell hues apart. */
export function grisDe(couleur: string): string {
  const clarte = clarteDe(couleur);
  if (clarte === null) return couleur;
  return `#${Math.round(clarte * 2.55)
    .toString(16)
    .padStart(2, '0')
    .repeat(3)}`;
}
