import { base } from '../database/base';
import { fichesDesLivres } from '../database/rows';

/**
 * Writes what lists find and sort a book by, from the rows as they stand. Whoever changes a title, a
 * name, a publisher, a collection or a word calls this afterwards, for wishes too.
 */
export function refaireLaRechercheDe(livreIds: readonly string[]): void {
  const fiches = [...fichesDesLivres(livreIds)].map(([id, fiche]) => ({ id, ...fiche }));
  base.lancer(
    `UPDATE livres SET recherche = fiche.value ->> 'recherche', triTitre = fiche.value ->> 'triTitre',
       triAuteur = fiche.value ->> 'triAuteur'
     FROM json_each(?) fiche WHERE livres.id = fiche.value ->> 'id'`,
    JSON.stringify(fiches),
  );
}

export function noterLActivite(livreId: string, instant: string): void {
  base.lancer('UPDATE livres SET derniereActivite = ? WHERE id = ?', instant, livreId);
}

/** The same once the reader has changed something of the book. */
export function rafraichirLaFicheDuLivre(livreId: string, instant = new Date().toISOString()): void {
  refaireLaRechercheDe([livreId]);
  noterLActivite(livreId, instant);
}
