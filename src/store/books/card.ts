import { base } from '../database/base';
import { fichesDesLivres } from '../database/rows';

/**
 * Writes what lists find and sort a book by, from the rows as they stand. Whoever changes a title, a
 * name, a publisher, a collection or a word calls this afterwards, for wishes too.
 */
export function refaireLaRechercheDe(livreIds: readonly string[]): void {
  for (const [livreId, { recherche, triTitre, triAuteur }] of fichesDesLivres(livreIds)) {
    base.lancer(
      'UPDATE livres SET recherche = ?, triTitre = ?, triAuteur = ? WHERE id = ?',
      recherche,
      triTitre,
      triAuteur,
      livreId,
    );
  }
}

export function noterLActivite(livreId: string, instant: string): void {
  base.lancer('UPDATE livres SET derniereActivite = ? WHERE id = ?', instant, livreId);
}

/** The same once the reader has changed something of the book. */
export function rafraichirLaFicheDuLivre(livreId: string, instant = new Date().toISOString()): void {
  refaireLaRechercheDe([livreId]);
  noterLActivite(livreId, instant);
}
