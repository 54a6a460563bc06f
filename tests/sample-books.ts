import { ecrireLivre, type FicheDAjout } from '../src/store/books/writing';
import { base } from '../src/store/database/base';

/** A book written without any check, of which the test tells only what matters to it. Answers its id. */
export function unLivre(fiche: FicheDAjout = {}, instant = '2026-03-10T09:00:00.000Z'): string {
  const complete = { titre: 'La Mer', auteur: 'Ana Sol', statut: 'À lire', format: 'Papier', ...fiche };
  return base.transaction(() => ecrireLivre(complete, instant));
}
