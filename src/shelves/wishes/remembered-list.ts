/** The wish list comes back as the reader left it. */
const MEMOIRE_DES_ENVIES = { affichage: 'ordre', recherche: '', chercheOuverte: false, defilement: 0 };

/** The next opening shows this search, from the top. */
export function poserLaRechercheDesEnvies(texte: string): void {
  Object.assign(MEMOIRE_DES_ENVIES, {
    affichage: 'ordre',
    recherche: texte,
    chercheOuverte: texte !== '',
    defilement: 0,
  });
}
