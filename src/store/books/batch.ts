import { tenter } from '../app/attempt';
import { base } from '../database/base';
import { echecDEcriture } from '../database/row-writing';
import { leLivreExiste } from '../database/rows';
import type { EnvieEnBase, Refus } from '../rules/records';
import { net } from '../rules/texts';
import { rangerLEnvieDansMesLivres } from '../wishes/acquiring';
import { ajouterEnvie, chercheurDEnvies } from '../wishes/wishes';
import { estAGarderEnEnvie, ficheDeLEdition, ficheEnEnvie, type LivreDuCatalogue, refusDeLEdition } from './adding';
import { rafraichirLaFicheDuLivre } from './card';
import { ecrireEdition, ecrireLivres, type FicheDAjout, isbnsDejaPris, refusDeLIsbn, refusDesChamps } from './writing';

/** One more edition, of a book of the library (`livreId`) or of the book of the batch whose ISBN is `duLot`. */
export interface EditionDuLot {
  livre: LivreDuCatalogue;
  livreId?: string | null;
  duLot?: string | null;
}

export interface LotAEcrire {
  livres?: readonly FicheDAjout[];
  editions?: readonly EditionDuLot[];
}

/** Why one record can't be written. */
interface EchecDuLot extends Omit<Refus, 'ok'> {
  /** Its place among the new books, or among the editions. */
  rang: number;
  edition?: true;
  /** The ISBN is that of another record of the batch. */
  dansLeLot?: true;
  duLot?: string;
  livreId?: string;
}

/** Without `echecs` when it is the engine that refused. */
export type RefusDuLot = Refus & { echecs?: EchecDuLot[] };

export interface LotEcrit {
  ok: true;
  /** The new books, then the wishes that became books. */
  ids: string[];
  editionsEcrites: number;
  enviesEcrites: number;
  /** What each record has become; null for one that was left out. */
  idsDuLot: (string | null)[];
  /** Places of the wishes that could not be written, although the library doesn't have them. */
  enviesRatees?: number[];
}

type Echec = Omit<EchecDuLot, 'rang'>;

function echecDe({ ok, ...details }: Refus): Echec {
  return details;
}

/** An ISBN belongs to one edition. `connus` are those of the records before this one, which joins them. */
function echecDansLeLot(valeur: unknown, connus: Set<string>): Echec | null {
  const isbn = net(valeur);
  if (connus.has(isbn)) return { raison: 'isbn-deja-pris', isbn, dansLeLot: true };
  if (isbn !== '') connus.add(isbn);
  return null;
}

function verifierLesLivres(fiches: readonly FicheDAjout[], isbns: Set<string>): EchecDuLot[] {
  const pris = isbnsDejaPris(fiches.map(({ isbn }) => isbn));
  return fiches.flatMap((fiche, rang) => {
    const refus = refusDesChamps(fiche) ?? (pris.has(net(fiche.isbn)) ? refusDeLIsbn(fiche.isbn) : null);
    const echec = refus ? echecDe(refus) : echecDansLeLot(fiche.isbn, isbns);
    return echec ? [{ rang, ...echec }] : [];
  });
}

function placeDeLIsbn(isbn: unknown, fiches: readonly FicheDAjout[]): number {
  return net(isbn) === '' ? -1 : fiches.findIndex((fiche) => net(fiche.isbn) === net(isbn));
}

/** `cible` is a book of the library, or a place among the new ones. */
interface EditionVerifiee {
  cible: string | number;
  fiche: FicheDAjout;
}

function verifierUneEdition(
  { livre, livreId, duLot }: EditionDuLot,
  nouveaux: readonly FicheDAjout[],
  isbns: Set<string>,
): EditionVerifiee | Echec {
  const cible = duLot ? placeDeLIsbn(duLot, nouveaux) : (livreId ?? '');
  if (cible === -1) return { raison: 'introuvable', duLot: duLot! };
  if (typeof cible === 'string' && !leLivreExiste(cible)) {
    return { raison: 'introuvable', livreId: cible };
  }
  const fiche = ficheDeLEdition(livre);
  const refus = refusDeLEdition(fiche);
  return (refus ? echecDe(refus) : echecDansLeLot(fiche.isbn, isbns)) ?? { cible, fiche };
}

/** All of them or none: the new books and their further editions share one transaction. */
function ecrireLesLivres(fiches: readonly FicheDAjout[], editions: readonly EditionVerifiee[]): string[] {
  const instant = new Date().toISOString();
  return base.transaction(() => {
    const ids = ecrireLivres(fiches, instant);
    for (const { cible, fiche } of editions) {
      const livreId = typeof cible === 'number' ? ids[cible]! : cible;
      ecrireEdition(livreId, fiche, instant);
      rafraichirLaFicheDuLivre(livreId, instant);
    }
    return ids;
  });
}

/**
 * Everything is checked first, and every fault told at once. Wishes come after the books: kept, or
 * become books, each for itself.
 */
export function ajouterLeLot({ livres = [], editions = [] }: LotAEcrire = {}): LotEcrit | RefusDuLot {
  const nouvellesEnvies: number[] = [];
  const enviesVenues: { envie: EnvieEnBase; place: number }[] = [];
  const places: number[] = [];
  const envieDejaLa = chercheurDEnvies();
  for (const [place, fiche] of livres.entries()) {
    const { isbn, titre, auteur, autresPersonnes } = fiche;
    const envie = estAGarderEnEnvie(fiche) ? null : envieDejaLa({ isbn, titre, auteur, autresPersonnes });
    if (envie) enviesVenues.push({ envie, place });
    else if (estAGarderEnEnvie(fiche)) nouvellesEnvies.push(place);
    else places.push(place);
  }
  const nouveaux = places.map((place) => livres[place]!);
  const venus = enviesVenues.map(({ place }) => livres[place]!);

  // The ISBNs of the wishes that come in are spoken for: taken by another record, they would keep them out.
  const isbns = new Set(venus.map(({ isbn }) => net(isbn)).filter((isbn) => isbn !== ''));
  const echecs = verifierLesLivres(nouveaux, isbns);
  const aEcrire: EditionVerifiee[] = [];
  for (const [rang, edition] of editions.entries()) {
    const venue = enviesVenues[placeDeLIsbn(edition.duLot, venus)];
    const visee = venue ? { livre: edition.livre, livreId: venue.envie.id } : edition;
    const verifiee = verifierUneEdition(visee, nouveaux, isbns);
    if ('raison' in verifiee) echecs.push({ rang, ...verifiee, edition: true });
    else aEcrire.push(verifiee);
  }
  if (echecs.length > 0) return { ok: false, raison: echecs[0]!.raison, echecs };

  const idsDuLot: (string | null)[] = livres.map(() => null);
  const ids: string[] = [];
  try {
    ids.push(...ecrireLesLivres(nouveaux, aEcrire));
  } catch (erreur) {
    return echecDEcriture(erreur);
  }
  for (const [i, place] of places.entries()) idsDuLot[place] = ids[i]!;

  for (const { envie, place } of enviesVenues) {
    const range = tenter(() => rangerLEnvieDansMesLivres(envie, livres[place]!));
    if (!range.ok) continue;
    idsDuLot[place] = range.id;
    ids.push(range.id);
  }
  const enviesRatees: number[] = [];
  for (const place of nouvellesEnvies) {
    const gardee = tenter(() => ajouterEnvie(ficheEnEnvie(livres[place]!)));
    if (gardee.ok) idsDuLot[place] = gardee.id;
    else if (gardee.raison !== 'deja-reperee' && gardee.raison !== 'deja-chez-moi') enviesRatees.push(place);
  }
  return {
    ok: true,
    ids,
    editionsEcrites: aEcrire.length,
    enviesEcrites: nouvellesEnvies.filter((place) => idsDuLot[place] !== null).length,
    idsDuLot,
    ...(enviesRatees.length > 0 && { enviesRatees }),
  };
}

/**
 * Knows nothing of wishes: every record becomes a book.
 * @public
 */
export function ajouterLivres(fiches: readonly FicheDAjout[]): { ok: true; ids: string[] } | RefusDuLot {
  const liste = Array.isArray(fiches) ? fiches : [];
  const echecs = verifierLesLivres(liste, new Set());
  if (echecs.length > 0) return { ok: false, raison: echecs[0]!.raison, echecs };
  try {
    return { ok: true, ids: ecrireLesLivres(liste, []) };
  } catch (erreur) {
    return echecDEcriture(erreur);
  }
}
