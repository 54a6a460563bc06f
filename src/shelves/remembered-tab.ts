/** What the shelves' tab keeps while other pages cover it. */
const MEMOIRE_DES_ETAGERES = { defilement: 0, recherche: null as string | null, defilementDesResultats: 0 };

export function oublierLesEtageres(): void {
  MEMOIRE_DES_ETAGERES.defilement = 0;
}

export function oublierLaRechercheDesEtageres(): void {
  MEMOIRE_DES_ETAGERES.recherche = null;
  MEMOIRE_DES_ETAGERES.defilementDesResultats = 0;
}
