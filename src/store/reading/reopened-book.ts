import { pageApresLeStatut } from '../../sessions/rules/session-pages';
import { editionPrincipale } from '../books/books';
import { base } from '../database/base';
import { changerLaLigne, insererLaLigne } from '../database/row-writing';
import { ecrireUnObjet, effacerLeReglage, lireUnObjet } from '../database/setting-rows';
import { STATUTS_REFERMES } from '../rules/closed-lists';
import type { SeanceEnBase } from '../rules/records';
import { REGLAGE } from '../rules/settings-keys';
import { type EtatDuLivre, etatDuLivre } from './former-state';

/**
 * Runs what the start of a session changes on its book. If the book was closed, how it was before and after waits in
 * a setting: the phone may end the app before the reader drops the session. A column would keep out older apps on the
 * same account.
 */
export function rouvrirPourLaSeance(seanceId: string, livreId: string, changer: () => void): void {
  const avant = etatDuLivre(livreId)!;
  changer();
  if (!STATUTS_REFERMES.includes(avant.etatLecture ?? '')) return;
  ecrireUnObjet(REGLAGE.livreRouvert, { [seanceId]: { avant, apres: etatDuLivre(livreId) } });
}

/** Gives a closed book back what the start of a session took, but for what the reader has changed since. */
export function refermerCommeAvant({ id, livreId }: Pick<SeanceEnBase, 'id' | 'livreId'>): void {
  const rouvert = lireUnObjet(REGLAGE.livreRouvert)?.[id] as { avant: EtatDuLivre; apres: EtatDuLivre } | undefined;
  if (!rouvert) return;
  const { avant, apres } = rouvert;
  const livre = etatDuLivre(livreId)!;
  const seReferme = livre.etatLecture === apres.etatLecture;
  const etatLecture = seReferme ? avant.etatLecture : livre.etatLecture;
  const pages = editionPrincipale(livreId)?.pages;
  changerLaLigne('livres', livreId, {
    etatLecture,
    dateFin: seReferme && livre.dateFin === apres.dateFin ? avant.dateFin : livre.dateFin,
    pageAtteinte:
      livre.pageAtteinte === apres.pageAtteinte
        ? pageApresLeStatut({ avant: avant.etatLecture, apres: etatLecture, page: avant.pageAtteinte, pages })
        : livre.pageAtteinte,
  });
  for (const lecture of avant.lectures) insererLaLigne('lectures', lecture, { siLibre: true });
  // The start notes that a "Lu" book was read once, without a date. The reader may have told it since.
  const ajoutees = apres.lectures.filter((lecture) => !avant.lectures.some((autre) => autre.id === lecture.id));
  if (seReferme) {
    for (const lecture of ajoutees) base.lancer('DELETE FROM lectures WHERE id = ? AND fin IS NULL', lecture.id);
  }
  effacerLeReglage(REGLAGE.livreRouvert);
}
