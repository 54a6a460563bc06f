import { COULEURS } from '../tokens/colours';

/** Where a book goes: among the reader's books with a status, or among the wishes. */
export const OU_LE_RANGER = {
  statuts: ['En cours', 'À lire', 'Lu'],
  battementDeLAjout: 350, // ms in which the chosen place shows before the book is written
  dureeOuverture: 200, // ms

  hauteurBouton: 56,
  rayonBouton: 10,
  ecartBoutons: 8,
  padBouton: 14,
  ecartInterne: 11,
  ecartTitres: 5,
  padReplie: 13,
  ecartReplie: 7,

  contourRepos: COULEURS.bordure,
  fondRepos: COULEURS.fondCarte,
  encreRepos: COULEURS.textePrincipal,
  sousTitreRepos: COULEURS.texteSecondaire,
  iconeRepos: COULEURS.texteSecondaire,
  fondChoisi: COULEURS.fondEnvieChoisie,
  encreChoisie: COULEURS.texteEnvieChoisie,
  contourReplie: COULEURS.bordure,
  encreReplie: COULEURS.texteSecondaire,
  iconeReplie: COULEURS.filetPuce,
  eteint: COULEURS.filetPuce,

  // The book and the check are traced on the icon grid, the bookmark in a box of its own size.
  icone: 17,
  traitIcone: 1.3,
  traceLivre:
    'M12 6.8C9.9 5.2 7 4.6 3.5 4.9v12.9c3.5-.3 6.4.3 8.5 1.9zM12 6.8c2.1-1.6 5-2.2 8.5-1.9v12.9c-3.5-.3-6.4.3-8.5 1.9z',
  largeurSignet: 15,
  hauteurSignet: 17,
  traceSignet: 'M3.2 1.5h8.6a.9.9 0 01.9.9v13.1l-5.2-3.7-5.2 3.7V2.4a.9.9 0 01.9-.9z',
  coche: 15,
  traitCoche: 1.8,
  traceCoche: 'M4 12.5l5 5L20 6.5',

  hauteurStatut: 44,
  ecartStatuts: 5,
  rayonStatut: 8,
  ecartAvantStatuts: 12,
  encreStatut: COULEURS.texteCourant,
  hauteurDuG: 14,
  margeDuG: 5,
  ecartIntitule: 12,

  compact: {
    hauteurBouton: 44,
    rayonBouton: 8,
    ecartBoutons: 6,
    padBouton: 12,
    ecartInterne: 9,
    ecartReplie: 7,
    ecartAvantStatuts: 6,
  },
  envie: { ecart: 12, avantGarder: 4, opaciteSansEnvie: 0.4 },
} as const;

/** Searching while the reader types. */
export const SAISIE = {
  delaiDeFrappe: 400, // ms
  longueurMinimale: 2,
} as const;

/** The search of a book by its title. */
export const RECHERCHE_TITRE = {
  padHaut: 12,
  marge: 20,
  ecart: 12,
  padHautIntitule: 6,

  hauteurLigne: 92,
  padLigne: 12,
  ecartLigne: 14,
  ecartTextes: 3,
  largeurDos: 44,
  hautPastille: 3,

  // An unfolded result is a card a little wider than the list.
  rayonCarte: 8,
  margeCarteV: 8,
  debordCarte: 8,
  padCarteV: 14,
  padCarteH: 12,
  ecartCarte: 14,
  largeurDosCarte: 52,

  hauteurEdition: 44,
  ecartEdition: 10,
  ecartIsbn: 3,
  hauteurDuGEdition: 15,

  hauteurLigneEdition: 64,
  padLigneEdition: 10,
  ecartLigneEdition: 12,
  largeurDosEdition: 30,
  hauteurDosEdition: 45,
  rayonDosEdition: 2,
  coche: 16,
  encreGrisee: COULEURS.texteSecondaire,
  opaciteDuDosGrise: 0.4,
  hauteurMaxDesEditions: 320,
  ecartMessage: 6,
} as const;

/** The summary of books added together. */
export const BILAN_DU_LOT = {
  hauteurBarre: 52,
  padBarreGauche: 8,
  padBarreDroite: 12,
  dessinCroixBarre: 18,
  largeurDesCotes: 78,
  marge: 18,

  padCompte: 12,
  ecartCompteH: 14,
  ecartCompteV: 4,
  padAlerteV: 3,
  padAlerteH: 8,
  rayonAlerte: 6,
  ecartAlerte: 6,
  iconeAlerte: 13,

  hautListe: 16,
  basListe: 48,
  ecartCartes: 14,
  margeDuMessage: 12,
  hauteurRangee: 32,

  rayonCarte: 8,
  padCarteHaut: 12,
  padCarteDroite: 12,
  padCarteBas: 14,
  padCarteGauche: 14,
  ecartCarte: 12,
  largeurDos: 40,
  hauteurDos: 60,
  rayonDos: 2,
  ecartDos: 12,
  ecartTextes: 4,
  hautPastille: 3,
  zoneCroix: 44,
  remonteeCroix: -10,
  debordCroix: -8,
  dessinCroix: 13,
  padPastilleV: 4,
  padPastilleH: 7,
  rayonPastille: 6,
  ecartPastille: 5,
  iconePastille: 11,
  padCadre: 8,
  hauteurCadre: 44,
  ecartCadre: 3,
  encreCadre: COULEURS.texteCourant,
  hauteurLien: 44,
  hauteurG: 15,
  ecartG: 7,

  bordEcartee: COULEURS.bordure,
  padEcarteeV: 12,
  padEcarteeH: 14,
  padEchecV: 12,
  padEchecH: 14,
  ecartEchec: 4,

  ecartFeuille: 16,
  ecartIsbn: 6,
} as const;

/** The form that types or completes a book. */
export const FICHE_SAISIE = {
  hauteurBarre: 52,
  margeBarre: 16,
  largeurDesCotes: 78,
  hauteurAjouter: 30,
  padAjouter: 12,
  rayonAjouter: 6,
  fondAjouterEteint: COULEURS.bordure,
  encreAjouterEteint: COULEURS.texteSecondaire,

  padHaut: 24,
  marge: 22,
  ecart: 26,
  basDuCorps: 40,

  largeurDos: 80,
  hauteurDos: 120,
  rayonDos: 3,
  ecartDosLiens: 18,
  hauteurLien: 40,
  ecartLien: 10,
  iconeLien: 16,
  hautNote: 4,
  encreNote: COULEURS.texteSecondaire,
  padDosVideV: 11,
  padDosVideH: 9,
  ecartDosVide: 6,
  // Bars in place of a title and a name.
  barresDuDosVide: [
    { largeur: 34, hauteur: 3 },
    { largeur: 14, hauteur: 1 },
    { largeur: 54, hauteur: 6 },
    { largeur: 40, hauteur: 6 },
  ],
  opaciteDesBarres: 0.55,

  ecartChamps: 20,
  ecartIntitule: 8,
  hauteurDuTitre: 28,
  hauteurDeChamp: 24,
  padSousLeTexte: 7,
  traitRepos: COULEURS.bordure,
  traitActif: COULEURS.textePrincipal,
  encreInvite: COULEURS.texteInvite,
  ecartColonnes: 22,
  partIsbn: 1.3,
  largeurAnnee: 84,
  largeurFormat: 108,
  chevron: 13,
  ecartClasse: 8,
  hautClasse: 8,
  ecartPropositions: 6,

  ecartExemplaire: 10,
  ecartSupport: 5,
  hauteurSupport: 44,
  rayonSupport: 8,
  largeurDosDoublon: 44,
  ecartDoublon: 14,
  hauteurMaxDesGenres: 420,
} as const;
