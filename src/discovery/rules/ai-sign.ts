import { enPhrases } from '../../store/rules/texts';

/** Beside a text that nobody but the AI could have written. */
export const PHRASE_DU_SIGNE_IA = 'Proposé par Pagelin à partir de tes lectures.';
export const NOM_DU_SIGNE_IA = 'Écrit par Pagelin pour toi';

/** The screen reader says who wrote the text before it reads it. */
export function parleDuSigneIA(phrase: string | null | undefined = PHRASE_DU_SIGNE_IA): string {
  return enPhrases([NOM_DU_SIGNE_IA, phrase]);
}

/**
 * The card of the author of the day has the sign when the AI chose; that of the discovery, when it shows a book.
 * @public
 */
export function porteLeSigneIA(
  fiche: string,
  { auteur = null, etat = null }: { auteur?: { choisiPar: string } | null; etat?: string | null } = {},
): boolean {
  if (fiche === 'auFil') return auteur?.choisiPar === 'ia';
  return fiche === 'decouverte' && etat === 'fiche';
}
