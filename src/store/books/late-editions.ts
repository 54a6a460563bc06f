import { base } from '../database/base';
import { lireLesAuteurs } from '../database/rows';
import { ficheDeLEdition, type LivreDuCatalogue } from './adding';
import { remplirLesBlancs } from './blanks';
import { refaireLaRechercheDe } from './card';
import { editionDeLaFiche, isbnDejaPris } from './writing';

type EditionDuLot = { id: string } & Record<'isbn' | 'editeur' | 'collection', string | null>;

/** The editions that have one of these numbers, and those without number of these books. */
export function editionsDuLot(isbns: readonly string[], livreIds: readonly string[]): EditionDuLot[] {
  const champs = 'id, isbn, editeurId AS editeur, collection';
  return base.toutes(
    `SELECT ${champs} FROM editions WHERE isbn IN (SELECT value FROM json_each(?1)) AND isbn <> ''
     UNION SELECT ${champs} FROM editions
     WHERE livreId IN (SELECT value FROM json_each(?2)) AND coalesce(isbn, '') = ''`,
    JSON.stringify(isbns),
    JSON.stringify(livreIds),
  );
}

export interface EditionACompleter {
  isbn: string;
  editeur: string;
  collection: string;
  titre: string;
  auteur: string;
}

/** What a catalogue may be asked of it; null once it is gone. */
export function editionACompleter(editionId: string): EditionACompleter | null {
  const edition = base.premiere<{ livreId: string } & Omit<EditionACompleter, 'auteur'>>(
    `SELECT livreId, coalesce(isbn, '') AS isbn, coalesce(editeurs.nom, '') AS editeur,
       coalesce(collection, '') AS collection, titre
     FROM editions JOIN livres ON livres.id = livreId LEFT JOIN editeurs ON editeurs.id = editeurId
     WHERE editions.id = ?`,
    editionId,
  );
  if (!edition) return null;
  const { livreId, ...connu } = edition;
  return { ...connu, auteur: lireLesAuteurs(livreId)[0]?.nomAffichage ?? '' };
}

/** What a catalogue knows fills what the edition lacks, and the summary of its book. A number stays with the book that has it. */
export function completerLEdition(editionId: string, livre: LivreDuCatalogue): void {
  base.transaction(() => {
    const edition = base.premiere<{ livreId: string; editeurId: string | null; photo: string; page: number | null }>(
      `SELECT livreId, editeurId, coalesce(couverturePhoto, '') AS photo, pageAtteinte AS page
       FROM editions JOIN livres ON livres.id = livreId WHERE editions.id = ?`,
      editionId,
    );
    if (!edition) return;
    // A publisher is made for its name: not for one that the edition has no use for.
    const fiche = ficheDeLEdition({ ...livre, editeur: edition.editeurId ? '' : livre.editeur });
    const { isbn, editeurId, collection, anneeEdition, langueEdition, pages, couvertureUrl } = editionDeLaFiche(
      fiche,
      new Date().toISOString(),
    );
    remplirLesBlancs('editions', editionId, {
      ...{ editeurId, collection, anneeEdition, langueEdition },
      isbn: isbnDejaPris(isbn, editionId) ? '' : isbn,
      // The reader may be further on by now than this edition is long.
      pages: (pages ?? 0) >= (edition.page ?? 0) ? pages : null,
      couvertureUrl: edition.photo === '' ? couvertureUrl : '',
    });
    completerLeResume(edition.livreId, livre.resume);
  });
}

/** The reader did nothing with the book: it keeps its place among those that they touched last. */
export function completerLeResume(livreId: string, resume: string | null | undefined): void {
  base.transaction(() => {
    remplirLesBlancs('livres', livreId, { resume });
    refaireLaRechercheDe([livreId]);
  });
}
