import { ecrireLivre, type FicheDAjout } from '../src/store/books/writing';
import { base } from '../src/store/database/base';
import { TABLES_FILLES } from '../src/store/database/rows';

const TABLES = [...TABLES_FILLES, 'livres', 'auteurs', 'editeurs', 'themes', 'etiquettes', 'etageres', 'reglages'];

export function viderLaBibliotheque(): void {
  base.transaction(() => {
    for (const table of TABLES) base.lancer(`DELETE FROM ${table}`);
  });
}

/** A book written without any check, of which the test tells only what matters to it. Answers its id. */
export function unLivre(fiche: FicheDAjout = {}, instant = '2026-03-10T09:00:00.000Z'): string {
  const complete = { titre: 'La Mer', auteur: 'Ana Sol', statut: 'À lire', format: 'Papier', ...fiche };
  return base.transaction(() => ecrireLivre(complete, instant));
}
