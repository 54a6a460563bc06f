import { couperAuPlus } from '../../store/rules/texts';

/** The longest text on the card of a trace. */
export const SIGNES_DE_LA_TRACE = 280;

/** A text that fits its card: cut at a word, unless that would lose too much of it. */
export function couperLeTexte(texte: string | null | undefined, signes: number): string {
  const entier = (texte ?? '').trim();
  if (entier.length <= signes) return entier;
  const debut = couperAuPlus(entier, signes - 1);
  const espace = debut.lastIndexOf(' ');
  const coupe = espace > 0.75 * signes ? debut.slice(0, espace) : debut;
  return `${coupe.replace(/[\s,;:.]+$/, '')}…`;
}
