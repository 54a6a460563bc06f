/*
 * Carries removals from the store to the screen: the store is changed first, and only if it agrees
 * do the pages close and a message appear. Two paths follow from there. What can be undone goes
 * through annoncerLeRetrait, which puts the restoring function and the clean-up of the files into
 * the action of the message, so the router decides which of the two runs. What goes for good
 * passes through supprimees, which offers no button and discards the photos at once. Pages that
 * depend on a book must be worked out before the book is deleted.
 */
import { ecrire } from '../../design/pages/writing';
import { livreDuJour } from '../../discovery/relay/daily-verification';
import { MOTS_DE_DECOUVRIR } from '../../discovery/rules/day';
import { confierAuCarnet } from '../../notebook/voice/transcription-queue';
import { messageDesEnviesSupprimees } from '../../shelves/rules/wish-wording';
import { annulerPasPourMoi, type LivresEcartes } from '../../store/app/suggestion-memories';
import { chargerLivre } from '../../store/books/books';
import { fichesQuiNAurontPlusDeLivre, supprimerLivre } from '../../store/books/editing';
import { jeterLesPhotos } from '../../store/files/photos-and-sounds';
import { chargerUneTrace } from '../../store/notebook/trace-reading';
import { rendreUneTrace, supprimerDuCarnet } from '../../store/notebook/traces';
import { defaireLaReunion, type MaisonsReunies } from '../../store/people/joining-publishers';
import { rendreLesEnvies, supprimerEnvies } from '../../store/wishes/removal';
import { type FicheDesignee, remplacerLaMaisonDansLaPile } from '../rules/card-stack';
import { avecLeMessage, type EtatDuRouteur, fichesDeLaMaison, rafraichir, sansLesFiches } from '../rules/router-state';
import { poser, type Routeur } from './router';

export const MOTS_DES_RETRAITS = {
  annuler: 'Annuler',
  annulationRatee: 'L’annulation n’a pas pu se faire.',
  trace: 'Trace retirée',
  livre: 'Livre supprimé',
  auteur: 'Auteur supprimé',
  maison: 'Maison supprimée',
  maisonsReunies: 'Maisons réunies',
  etagere: 'Étagère supprimée',
} as const;

/**
 * Files that a removal leaves behind in storage, kept until the undo is out of reach.
 */
type Fichiers = readonly string[];

/** The message of a removal that can be taken back. Its files go once it can't be any more. */
function annoncerLeRetrait(routeur: Routeur, texte: string, rendre: () => boolean, fichiers: Fichiers = []): void {
  // The router calls this after it has cleared the message, so a failure text set here stays on
  // screen.
  const faire = () => {
    let rendu = false;
    try {
      // A throw and an answer of false end the same way: rendu stays false and the reader is told
      // that the undo failed.
      rendu = rendre();
    } catch (erreur) {
      console.warn('An undo failed.', erreur);
    }
    // The refresh happens in both cases; after a success no text is set, and the message stays
    // empty.
    routeur.changer((etat) => rafraichir(rendu ? etat : avecLeMessage(etat, MOTS_DES_RETRAITS.annulationRatee)));
  };
  // Runs when the message is replaced or cleared without its button having been pressed. It must
  // not run earlier, or an undo would bring back a row whose photo is gone.
  const aLaFin = () => void jeterLesPhotos(fichiers);
  const action = { action: MOTS_DES_RETRAITS.annuler, faire, aLaFin };
  // Posting this message also ends the action of the one before, so just the latest removal can be
  // undone.
  routeur.changer((etat) => rafraichir(avecLeMessage(etat, texte, action)));
}

// ---------------------------------------------------------------------------
// What can be taken back
// ---------------------------------------------------------------------------

export function retirerLaTrace(routeur: Routeur, id: string): void {
  // A refusal from the store ends here in silence, with the screen unchanged.
  const retrait = ecrire(() => supprimerDuCarnet(id));
  if (!retrait.ok) return;
  const { fichiers, souvenir } = retrait;
  // A trace can be open over the notebook or over a book page; both fields are cleared, since this
  // function isn't told where it was called from.
  routeur.changer((etat) => ({ ...etat, traceDuCarnet: null, traceSurLaFiche: null }));
  const rendre = () => {
    const { ok } = rendreUneTrace(souvenir);
    // Its transcription may have ended while it was away.
    if (ok && souvenir.ligne.son) confierAuCarnet(souvenir.ligne.son);
    return ok;
  };
  annoncerLeRetrait(routeur, MOTS_DES_RETRAITS.trace, rendre, fichiers);
}

export function supprimerLEnvie(routeur: Routeur, id: string): void {
  // A wish takes along the persons and publishers that no other book names.
  const orphelines = fichesOrphelines(routeur.etat(), id);
  // Comes after the orphans are read, because they are found by asking about a book that is still
  // stored.
  const retrait = ecrire(() => supprimerEnvies(id));
  if (!retrait.ok) return;
  // The pages closed here don't reopen on undo: the restoring function gives back the wish in the
  // store and leaves the stack alone.
  routeur.changer((etat) => sansLesFiches(etat, [{ type: 'livre', id }, ...orphelines]));
  const texte = messageDesEnviesSupprimees(retrait.combien);
  annoncerLeRetrait(routeur, texte, () => rendreLesEnvies(retrait.retour).ok, retrait.photos);
}

/** The pages of the publisher that went now show the one that stays. */
export function accueillirLaReunion(routeur: Routeur, quitteeId: string, reunion: MaisonsReunies): void {
  const { idGardee, souvenir, photos } = reunion;
  // The whole stack is kept because the replacement can't be reversed from its result. With pages
  // for A and B, joining A into B leaves both showing B, and nothing tells which one was A.
  const avant = routeur.etat().pileDesFiches;
  routeur.changer((etat) => ({
    ...etat,
    pileDesFiches: remplacerLaMaisonDansLaPile(etat.pileDesFiches, quitteeId, idGardee),
  }));
  const rendre = () => {
    const { ok } = defaireLaReunion(souvenir);
    // The old stack returns only when the store has really parted the two, otherwise it would show
    // a publisher that is no longer there.
    if (ok) routeur.changer((etat) => ({ ...etat, pileDesFiches: avant }));
    return ok;
  };
  annoncerLeRetrait(routeur, MOTS_DES_RETRAITS.maisonsReunies, rendre, photos);
}

export function accueillirLEcart(routeur: Routeur, ecart: LivresEcartes): void {
  const rendre = () => {
    annulerPasPourMoi(ecart);
    // The day holds one book: a page left on the next one would have none.
    if (routeur.etat().decouverteOuverte !== null) poser(routeur, { decouverteOuverte: ecart.retirees[0] ?? null });
    // annulerPasPourMoi reports no result here, so the undo counts as done unless it throws.
    return true;
  };
  // Read after the book was set aside, so this is the day's next suggestion; with none left, null
  // closes the page.
  poser(routeur, { decouverteOuverte: livreDuJour()?.cle ?? null });
  annoncerLeRetrait(routeur, MOTS_DE_DECOUVRIR.ecartee, rendre);
}

// ---------------------------------------------------------------------------
// What goes for good
// ---------------------------------------------------------------------------

/** The pages of those who have no book but this one. */
function fichesOrphelines(etat: EtatDuRouteur, livreId: string): FicheDesignee[] {
  // An author has one page to close, while fichesDeLaMaison returns a list for a publisher, hence
  // flatMap.
  const { auteurs, maisons } = fichesQuiNAurontPlusDeLivre(livreId);
  return [
    ...auteurs.map(({ id }) => ({ type: 'auteur', id }) as const),
    ...maisons.flatMap(({ id }) => fichesDeLaMaison(etat, id)),
  ];
}

/** The page stays when the store keeps the book: a reading session may be open on it. */
export function supprimerLeLivre(routeur: Routeur, id: string, { avecLesFiches = false } = {}): void {
  // Without avecLesFiches the authors and publishers stay in the store, so their pages stay open
  // too.
  const orphelines = avecLesFiches ? fichesOrphelines(routeur.etat(), id) : [];
  const retrait = ecrire(() => supprimerLivre(id, { avecLesFiches }));
  if (!retrait.ok) return;
  supprimees(routeur, [{ type: 'livre', id }, ...orphelines], MOTS_DES_RETRAITS.livre, retrait.photos);
}

/**
 * The caller has already deleted the author; what remains is to close the page, announce it and
 * discard the photos.
 */
export function lAuteurEstSupprime(routeur: Routeur, id: string, photos?: Fichiers): void {
  supprimees(routeur, [{ type: 'auteur', id }], MOTS_DES_RETRAITS.auteur, photos);
}

export function laMaisonEstSupprimee(routeur: Routeur, id: string, photos?: Fichiers): void {
  supprimees(routeur, fichesDeLaMaison(routeur.etat(), id), MOTS_DES_RETRAITS.maison, photos);
}

/**
 * Pages, message and refresh go in a single change, so subscribers never see a page of something
 * deleted beside the announcement. The photos follow once those pages are closed, and at once, as
 * no undo will ask for them.
 */
function supprimees(routeur: Routeur, fiches: readonly FicheDesignee[], texte: string, photos: Fichiers = []): void {
  routeur.changer((etat) => rafraichir(avecLeMessage(sansLesFiches(etat, fiches), texte)));
  jeterLesPhotos(photos);
}

// ---------------------------------------------------------------------------
// What went some other way
// ---------------------------------------------------------------------------

/** Closes the pages of a trace or a book that is no longer there. */
export function refermerCeQuiEstParti(routeur: Routeur): void {
  // One reading of the state serves the three checks, as each of them concerns a different field.
  const { traceDuCarnet, traceSurLaFiche, pileDesFiches } = routeur.etat();
  if (traceDuCarnet !== null && !chargerUneTrace(traceDuCarnet)) {
    routeur.changer((etat) => ({ ...etat, traceDuCarnet: null }));
  }
  if (traceSurLaFiche !== null && !chargerUneTrace(traceSurLaFiche)) {
    routeur.changer((etat) => ({ ...etat, traceSurLaFiche: null }));
  }
  // Only the page on top is checked against the store, and only if it is a book.
  const fiche = pileDesFiches.at(-1);
  if (fiche?.type === 'livre' && !chargerLivre(fiche.id)) routeur.changer((etat) => sansLesFiches(etat, [fiche]));
}
