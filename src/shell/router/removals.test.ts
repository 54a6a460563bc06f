/*
 * Exercises the removals against a real router and the real store functions, with the library
 * emptied and a new router built before each test. A removal changes the store, then the router
 * state: pages leave the stack and a message appears, in some cases with an undo button. From
 * there a test either presses the button with agir, lets the message pass, or replaces it with
 * another one. What is checked is the text on screen, the page on top of the stack, the rows in
 * the store and the files on disk, because a removal touches all four.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import { retranscriptionEnCours, retranscrire } from '../../notebook/voice/transcription-queue';
import { adresseDe, DOCUMENTS, ecrire, existe } from '../../phone/data/files';
import { chargerLivre } from '../../store/books/books';
import { supprimerLivre } from '../../store/books/editing';
import { chargerUneTrace } from '../../store/notebook/trace-reading';
import { ajouterAuCarnet } from '../../store/notebook/traces';
import { reunirMaisons } from '../../store/people/joining-publishers';
import { trouverOuCreerEditeur } from '../../store/people/publishers';
import { commencerUneSeance } from '../../store/reading/sessions';
import { ajouterEnvie } from '../../store/wishes/wishes';
import { avecLeMessage, etatDeDepart, ouvrirUneFiche } from '../rules/router-state';
import { accueillirLaReunion, retirerLaTrace, supprimerLEnvie, supprimerLeLivre } from './removals';
import { creerLeRouteur, type PilesDuRouteur, type Routeur } from './router';

// Vitest hoists this call above the imports, so modules that read SYSTEME while loading already
// get the mock.
vi.mock('../../phone/device/system', () => ({ SYSTEME: { nom: 'android', version: 34, langue: 'fr-FR' } }));

let routeur: Routeur;

beforeEach(() => {
  viderLaBibliotheque();
  const depart = { onglet: 'bibliotheque', premierLancementAMontrer: false, mode: 'couverture' } as const;
  // The router asks nothing of the piles but vider, and that only when jetonDOnglet changes, so
  // one empty method is enough.
  const pile = { vider() {} } as PilesDuRouteur['livres'];
  routeur = creerLeRouteur(etatDeDepart({ ...depart, affichageDuCarnet: 'date' }), () => ({
    livres: pile,
    etagere: pile,
  }));
});

const ouvrirLeLivre = (id: string) => routeur.changer((etat) => ouvrirUneFiche(etat, { type: 'livre', id }));
/**
 * The last entry of the stack is the page on top; an empty stack gives undefined, which the tests
 * read as "no page open".
 */
const pageOuverte = () => routeur.etat().pileDesFiches.at(-1);

function unePhotoAuCarnet(livreId: string, nom: string): { id: string; photo: string } {
  const photo = adresseDe(DOCUMENTS, nom);
  // The file has to exist on disk, otherwise existe would answer false from the start and prove
  // nothing about the removal.
  ecrire(photo, 'x');
  const trace = ajouterAuCarnet(livreId, { type: 'photo', photo });
  if (!trace.ok) throw new Error(trace.raison);
  return { id: trace.id, photo };
}

test('a voice that is brought back has the words that were heard while it was away', async () => {
  vi.stubGlobal('__PAGELIN_TELEPHONE_DU_BANC__', { reponses: { speech: { morceaux: ['Entendu.'] } } });
  const son = adresseDe(DOCUMENTS, 'voix.m4a');
  const voix = ajouterAuCarnet(unLivre(), { type: 'voix', son });
  if (!voix.ok) throw new Error(voix.raison);
  // The transcription is started and the trace removed straight after, so the words arrive while
  // the trace is out of the notebook. The undo then hands the sound to confierAuCarnet, which is
  // how the words reach the restored trace.
  retranscrire(son);
  retirerLaTrace(routeur, voix.id);
  await vi.waitUntil(() => !retranscriptionEnCours(son), { timeout: 30_000 });
  vi.unstubAllGlobals();
  routeur.agir();
  expect(chargerUneTrace(voix.id)).toMatchObject({ retranscription: 'Entendu.', retranscriptionEtat: null });
});

test('a book that is being read stays, with its page, and nobody says that it is gone', () => {
  const id = unLivre({ statut: 'En cours' });
  // The open session makes the store refuse the deletion. supprimerLeLivre then returns before it
  // touches the router, hence the page still open and the empty text.
  commencerUneSeance({ livreId: id });
  ouvrirLeLivre(id);
  supprimerLeLivre(routeur, id);
  expect(pageOuverte()).toMatchObject({ id });
  expect([routeur.etat().texte, chargerLivre(id)?.id]).toEqual(['', id]);
});

test('a book that goes takes its page along and says so', () => {
  const id = unLivre();
  ouvrirLeLivre(id);
  supprimerLeLivre(routeur, id);
  expect([pageOuverte(), routeur.etat().texte, chargerLivre(id)]).toEqual([undefined, 'Livre supprimé', null]);
});

test('the photo of a trace stays while its removal can be taken back, and no longer', () => {
  const livre = unLivre();
  const [premiere, deuxieme, troisieme] = ['a.jpg', 'b.jpg', 'c.jpg'].map((nom) => unePhotoAuCarnet(livre, nom));
  const photos = () => [premiere, deuxieme, troisieme].map((trace) => existe(trace!.photo));

  retirerLaTrace(routeur, premiere!.id);
  expect([routeur.etat().texte, ...photos()]).toEqual(['Trace retirée', true, true, true]);
  // The second removal takes the button of the first away.
  retirerLaTrace(routeur, deuxieme!.id);
  // Replacing the message calls aLaFin of the first action, which discards a.jpg; b.jpg now waits
  // in its turn.
  expect(photos()).toEqual([false, true, true]);
  // agir notes the action as taken before it clears the message, so its aLaFin is skipped and
  // b.jpg survives the undo.
  routeur.agir();
  expect([chargerUneTrace(deuxieme!.id)?.photo, routeur.etat().texte]).toEqual([deuxieme!.photo, '']);
  expect(photos()).toEqual([false, true, true]);

  retirerLaTrace(routeur, troisieme!.id);
  // Nobody took the third action, so clearing the message ends it and c.jpg goes.
  routeur.laisserPasserLeMessage();
  expect(photos()).toEqual([false, true, false]);
});

test('an undo that fails says so', () => {
  const livre = unLivre();
  retirerLaTrace(routeur, unePhotoAuCarnet(livre, 'd.jpg').id);
  // The book is deleted through the store directly, which leaves the message and its undo in place
  // while the trace has lost the book it belonged to.
  supprimerLivre(livre);
  routeur.agir();
  expect(routeur.etat()).toMatchObject({ texte: 'L’annulation n’a pas pu se faire.', actionDuMessage: null });

  const faire = vi.fn();
  routeur.changer((etat) => avecLeMessage(etat, 'Encore', { action: 'Annuler', faire }));
  routeur.agir();
  // The first press already set actionDuMessage to null, so this one finds nothing to run.
  routeur.agir();
  expect(faire).toHaveBeenCalledTimes(1);
});

test('a deleted wish comes back where it was', () => {
  const envie = ajouterEnvie({ titre: 'Nana', auteur: 'Émile Zola' });
  if (!envie.ok) throw new Error(envie.raison);
  // A wish opens as a page of type 'livre' and is read with chargerLivre, like any book.
  ouvrirLeLivre(envie.id);
  supprimerLEnvie(routeur, envie.id);
  expect([pageOuverte(), routeur.etat().texte, chargerLivre(envie.id)]).toEqual([undefined, 'Envie supprimée', null]);
  routeur.agir();
  expect(chargerLivre(envie.id)?.titre).toBe('Nana');
});

test('two publishers joined, then parted: the pages come back as they were', () => {
  unLivre({ editeur: 'Le Lierre' });
  const [lierre, houle] = [trouverOuCreerEditeur('Le Lierre')!, trouverOuCreerEditeur('La Houle')!];
  routeur.changer((etat) => ouvrirUneFiche(etat, { type: 'maison', id: lierre }));
  const reunion = reunirMaisons(lierre, houle);
  if (!reunion.ok) throw new Error(reunion.raison);
  // The stores are already joined at this point; this call only brings the router in line. The
  // page open on lierre must now show houle, the one that was kept.
  accueillirLaReunion(routeur, lierre, reunion);
  expect([pageOuverte(), routeur.etat().texte]).toMatchObject([{ type: 'maison', id: houle }, 'Maisons réunies']);
  routeur.agir();
  expect(pageOuverte()).toMatchObject({ type: 'maison', id: lierre });
});
