/** A reading status as the relay names it. */
export const ETAT_POUR_LE_RELAIS: ReadonlyMap<string, string> = new Map([
  ['À lire', 'a-lire'],
  ['En cours', 'en-cours'],
  ['À reprendre', 'a-reprendre'],
  ['Lu', 'lu'],
  ['Abandonné', 'mis-de-cote'],
  ['envie', 'envie'],
]);

/** Any other status. */
export const ETAT_INCONNU = 'autre';

/** A book that the reader doesn't want to be told of again. */
export const ETAT_ECARTE = 'ecarte';
export const ETAT_DEJA_PROPOSE = 'deja-propose';

export const LIVRES_POUR_LE_RELAIS_AU_PLUS = 3000;
export const ECARTES_POUR_LE_RELAIS_AU_PLUS = 200;

// What is told around one book.
export const FAITS_AU_PLUS = 10;
/** Characters, an emoji counting as one. */
export const SIGNES_D_UN_FAIT = 200;
export const THEMES_DANS_LES_FAITS = 5;
export const ETAGERES_DANS_LES_FAITS = 3;
