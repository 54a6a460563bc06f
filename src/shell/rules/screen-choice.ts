import { unTexteEstEnCours } from './card-stack';
import type { EtatDuRouteur } from './router-state';

export type PageDuRouteur =
  | 'premierLancement'
  | 'applicationVide'
  | 'envies'
  | 'accueil'
  | 'photoDeLEtagere'
  | 'choixPourLEtagere'
  | 'rangementDesEtageres'
  | 'etagere'
  | 'etageres'
  | 'carnet'
  | 'atelier'
  | 'listeImportee'
  | 'rafale'
  | 'photo'
  | 'scanner'
  | 'saisie'
  | 'completion'
  | 'bilanDesPhotos'
  | 'fiche'
  | 'bibliotheque';

function surUnePageDAjout(etat: EtatDuRouteur): boolean {
  return Boolean(
    etat.completionDemandee ||
      etat.lues ||
      etat.listeImportee ||
      etat.bilanDesPhotosOuvert ||
      etat.scannerOuvert ||
      etat.photoOuverte ||
      etat.saisieOuverte,
  );
}

/** True when the tab's own page shows. */
export function rienDOuvert(etat: EtatDuRouteur): boolean {
  return etat.pileDesFiches.length === 0 && !etat.atelierOuvert && !surUnePageDAjout(etat);
}

/** A change of tab would forget books that were scanned, photographed, typed or ticked, or a text begun on a page. */
export function quelqueChoseEstEnCours(etat: EtatDuRouteur): boolean {
  const pourUneEtagere = etat.choixPourLEtagere !== null || etat.photoDeLEtagere !== null;
  return surUnePageDAjout(etat) || pourUneEtagere || unTexteEstEnCours(etat.pileDesFiches);
}

/** The shelves' tab shows the last thing that the reader opened there. */
function pageDesEtageres(etat: EtatDuRouteur): PageDuRouteur {
  if (etat.photoDeLEtagere && (etat.appareilDeLEtagere || etat.retourAuBilanDeLEtagere)) return 'photoDeLEtagere';
  if (etat.choixPourLEtagere) return 'choixPourLEtagere';
  if (etat.rangementDesEtageres) return 'rangementDesEtageres';
  return etat.etagereId === null ? 'etageres' : 'etagere';
}

/** The one page on screen. A reader earns the tabs with a first book, or by asking for them. */
export function pageAMontrer(etat: EtatDuRouteur, laBarreEstAcquise: () => boolean): PageDuRouteur {
  if (etat.premierLancementAMontrer) return 'premierLancement';
  if (rienDOuvert(etat)) {
    // A reader without a book may be sent to the settings, for an account.
    if (!etat.reglagesOuverts && !laBarreEstAcquise()) return 'applicationVide';
    if (etat.enviesOuvertes) return 'envies';
    return etat.onglet === 'etagere' ? pageDesEtageres(etat) : etat.onglet;
  }
  if (etat.atelierOuvert && etat.pileDesFiches.length === 0) return 'atelier';
  if (etat.listeImportee) return 'listeImportee';
  if (etat.lues) return 'rafale';
  if (etat.photoOuverte) return 'photo';
  if (etat.scannerOuvert) return 'scanner';
  if (etat.saisieOuverte) return 'saisie';
  if (etat.completionDemandee) return 'completion';
  if (etat.bilanDesPhotosOuvert) return 'bilanDesPhotos';
  return 'fiche';
}

export type SurcoucheDeLAccueil = 'naissance' | 'decouverte' | 'cartographie' | 'reglages' | null;

/** What lies over the home page, which stays as it is underneath. */
export function surcoucheDeLAccueil(etat: EtatDuRouteur): SurcoucheDeLAccueil {
  if (etat.naissanceOuverte) return 'naissance';
  if (etat.decouverteOuverte !== null) return 'decouverte';
  if (etat.cartographieOuverte) return 'cartographie';
  return etat.reglagesOuverts ? 'reglages' : null;
}
