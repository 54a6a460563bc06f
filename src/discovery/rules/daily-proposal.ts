import type { LivreEnBase } from '../../store/rules/records';
import { joindre, quantite } from '../../store/rules/texts';
import type { PropositionDuJour } from './stored';

/** "Jeanne Martin · 312 pages" */
export function ligneDeLaProposition({
  auteurs,
  pages,
}: Partial<Pick<LivreEnBase, 'auteurs'>> & { pages?: number | null }): string {
  const compte = Number.isInteger(pages) && pages! > 0 ? quantite(pages!, 'page') : '';
  return joindre([auteurs?.[0], compte]);
}

/** A proposal holds for its day, unless a book was finished since. */
export function propositionDuJourValable(
  proposition: Pick<PropositionDuJour, 'jour' | 'le'> | null | undefined,
  { jour, derniereFin = null }: { jour: string; derniereFin?: string | null },
): boolean {
  return proposition?.jour === jour && !(derniereFin && derniereFin > proposition.le);
}
