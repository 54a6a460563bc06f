import { lignesDuTexte, mesurerLeTexte } from '../../design/rules/lettering';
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

const FIN_DE_LA_CITATION = ' […]';

/** Left free on the last line, for that ending and the closing guillemet. */
const PLACE_DE_LA_FIN = FIN_DE_LA_CITATION.length + 2;

/** A quotation on `max` lines, ending with a sentence if it can. `lignes` are those it takes whole, in guillemets. */
export function laCitationCoupee({
  texte,
  lignes,
  max,
}: {
  texte: string;
  lignes: readonly string[] | null;
  max: number;
}): string {
  const entier = texte.trim();
  if (!lignes || lignes.length <= max) return entier;
  const visible = lignes.slice(0, max).join('').replace(/^«\s?/, '');
  const place = couperAuPlus(visible, Math.max(0, visible.length - PLACE_DE_LA_FIN));
  const phrase = [...place.matchAll(/[.!?…][»”’)"]*(?=\s|$)/g)].at(-1);
  const espace = place.lastIndexOf(' ');
  const auMot = espace > 0 ? espace : place.length;
  return entier.slice(0, phrase ? phrase.index + phrase[0].length : auMot).trim() + FIN_DE_LA_CITATION;
}

/** A name shrinks by steps, and never below this share of its size. */
const RETRECIR = { pas: 0.95, auMoins: 0.4 } as const;

/** The size at which a text in Literata takes so many lines at most, without a word being broken. */
export function corpsQuiTient(texte: string, corps: number, largeur: number, lignes: number): number {
  for (let essai = corps; essai > corps * RETRECIR.auMoins; essai *= RETRECIR.pas) {
    const mesure = mesurerLeTexte(texte, { corps: essai });
    if (mesure.plusLongMot <= largeur && lignesDuTexte(mesure, largeur).length <= lignes) return essai;
  }
  return corps * RETRECIR.auMoins;
}
