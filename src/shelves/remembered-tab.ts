import type { MemoireDeListe } from '../design/pages/LongueListe';

interface MemoireDesEtageres {
  liste: MemoireDeListe;
  /** Null while the search is closed. */
  recherche: string | null;
  resultats: MemoireDeListe;
}

/** What the shelves' tab keeps while other pages cover it. */
export const MEMOIRE_DES_ETAGERES: MemoireDesEtageres = {
  liste: { defilement: 0, hauteurs: [] },
  recherche: null,
  resultats: { defilement: 0, hauteurs: [] },
};

export function oublierLesEtageres(): void {
  MEMOIRE_DES_ETAGERES.liste.defilement = 0;
}

export function oublierLaRechercheDesEtageres(): void {
  MEMOIRE_DES_ETAGERES.recherche = null;
  MEMOIRE_DES_ETAGERES.resultats.defilement = 0;
}
