import type { LivreEnBase } from '../../store/rules/records';
import { joindre, quantite } from '../../store/rules/texts';

/** "Jeanne Martin · 312 pages" */
export function ligneDeLaProposition({
  auteurs,
  pages,
}: Partial<Pick<LivreEnBase, 'auteurs'>> & { pages?: number | null }): string {
  const compte = Number.isInteger(pages) && pages! > 0 ? quantite(pages!, 'page') : '';
  return joindre([auteurs?.[0], compte]);
}
