import type { LivreEnBase } from '../../store/rules/records';
import { nomsDe } from '../../store/rules/texts';

/** "Jeanne Martin · 312 pages" */
export function ligneDeLaProposition({
  auteurs,
  pages,
}: Partial<Pick<LivreEnBase, 'auteurs'>> & { pages?: number | null }): string {
  const compte = Number.isInteger(pages) && pages! > 0 ? `${pages} page${pages! > 1 ? 's' : ''}` : '';
  return nomsDe([auteurs?.[0], compte]).join(' · ');
}
