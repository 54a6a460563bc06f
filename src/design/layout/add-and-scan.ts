import { COULEURS } from '../tokens/colours';
import { EN_TETE } from '../tokens/spacing';

/** The fan of ways to add a book, and the swipe that closes the scanner. */
export const AJOUT = {
  dureeApparition: 220, // ms
  courbeApparition: [0.2, 0.8, 0.2, 1],
  remonteeApparition: 14,
  opaciteEstompee: 0.4, // an entry that can't be used now
  debutGlissement: 6,
  seuilFermeture: EN_TETE.zoneOutil,
} as const;

/** The viewfinder for one book. */
export const SCANNER = {
  largeurViseur: 236,
  hauteurViseur: 132,
  traceCoins: 'M2 26V8a6 6 0 016-6h18M210 2h18a6 6 0 016 6v18M234 106v18a6 6 0 01-6 6h-18M26 130H8a6 6 0 01-6-6v-18',
  epaisseurCoin: 1.8,
  zoneCroixSortie: EN_TETE.zoneOutil,
  ecartViseurAide: 22,
  voileEcran: 'rgba(36, 25, 21, 0.45)',
} as const;

/** The screen around the camera, dark whatever the look of the app. */
export const SCAN_VIDE = {
  encre: '#F0E6DA',
  cuivre: '#D2724F',
  fondAppareil: '#1B1410',
  filet: '#35291F',
  gris: '#9A8B7E',
  fond: '#241915',
  pointilles: '#4A3A2E',
  livrePenche: '#30241C',

  // The top bar, with its cross and the choice between one book and several.
  hauteurBarre: 56,
  margeCroix: 8,
  margeInterrupteur: 12,
  dessinCroix: 22,
  ecartMots: 18,
  padMot: 4,
  ecartMotTrait: 6,
  traitChoisi: 2,
  remonteeInterrupteur: 8,

  // The line across the viewfinder, and the help under it.
  margeTraitLecture: 16,
  hautTraitLecture: 65,
  epaisseurTraitLecture: 2,
  largeurAide: 200,
  largeurAideIllisible: 216,
  delaiCodeIllisible: 8000, // ms without a code before another way is offered

  // The bottom panel and its little shelf.
  margeEtagere: 12,
  basEtagere: 34,
  padHautEtagere: 18,
  padCotesEtagere: 16,
  padBasEtagere: 16,
  ecartEtagere: 14,
  largeurPrecision: 250,
  etagere: {
    largeur: 120,
    hauteur: 44,
    trait: 1.5,
    tirets: '3 4',
    rayon: 2,
    ligne: { y: 42, epaisseur: 1.5 },
    unLivre: [
      { x: 14, y: 8, largeur: 14, hauteur: 34 },
      { x: 80, y: 12, largeur: 12, hauteur: 30 },
      { x: 96, y: 6, largeur: 14, hauteur: 36 },
    ],
    penche: { x: 50, y: 4, largeur: 17, hauteur: 38, angle: -8, pivotX: 50, pivotY: 42 },
    plusieurs: [
      { x: 6, y: 8, largeur: 14, hauteur: 34 },
      { x: 24, y: 16, largeur: 10, hauteur: 26 },
      { x: 38, y: 4, largeur: 16, hauteur: 38 },
      { x: 58, y: 12, largeur: 11, hauteur: 30 },
      { x: 73, y: 6, largeur: 15, hauteur: 36 },
      { x: 92, y: 18, largeur: 10, hauteur: 24 },
    ],
  },
  hauteurSortie: 44,
  rayonSortie: 8,
  padSortie: 8,
  ecartSortie: 3,

  // The page that asks for the camera.
  padCotesPage: 32,
  ecartPage: 28,
  ecartPhrases: 10,
  largeurPhrase: 250,
  largeurPhraseRefus: 235, // once the camera was refused for good
  padCotesPied: 20,
  basPied: 34,
  ecartPied: 14,
  padHautReglages: 12,
  ecartReglages: 4,
  dessin: {
    largeur: 170,
    hauteur: 96,
    trait: 1.5,
    coins: 'M2 20V7a5 5 0 015-5h13M150 2h13a5 5 0 015 5v13M168 76v13a5 5 0 01-5 5h-13M20 94H7a5 5 0 01-5-5V76',
    // Each bar of the code: where it starts, how wide it is.
    barres: [
      [41, 2],
      [45, 1],
      [48, 3],
      [53, 1],
      [56, 2],
      [60, 1],
      [63, 1],
      [66, 3],
      [71, 2],
      [75, 1],
      [78, 2],
      [82, 1],
      [85, 3],
      [90, 1],
      [93, 2],
      [97, 1],
      [100, 1],
      [103, 3],
      [108, 2],
      [112, 1],
      [115, 2],
      [119, 1],
      [122, 3],
      [127, 2],
    ],
    hautBarres: 26,
    hauteurBarres: 40,
    socle: { x: 41, y: 70, largeur: 88, hauteur: 1.5 },
    lecture: { x: 14, y: 47, largeur: 142, hauteur: 1.5 },
  },
} as const;

/** The card that rises over the scanner with what the code gave. */
export const CARTE_DU_SCAN = {
  marge: 12,
  bas: 34,
  rayon: 16,
  padHaut: 18,
  padCotes: 16,
  padBas: 16,
  ecart: 16,
  padHautEtat: 20,
  ecartEtat: 20,
  retraitCroix: 4,
  dessinCroix: 18,
  placePourLaCroix: 30,
  placePourLaCroixEtat: 34,
  largeurCouverture: 48,
  ecartCouverture: 14,
  ecartLignes: 3,
  ecartPhrasesEtat: 10,
  hauteurDuGAttente: 34,
  rayonPastille: 6,
  padPastilleV: 4,
  padPastilleH: 7,
  hautPastille: 3,
  padHautPhrase: 14,
  remonteePhrase: 2,
  ecartBoutons: 10,
  hauteurAvantMesure: 420, // the card rises from there until its own height is known
  opaciteDuViseur: 0.35,
  delaiHorsDuCadre: 1000, // ms out of sight before a code that was set aside can be read again
} as const;

/** Several books read in a row: the smaller viewfinder and the panel of codes. */
export const PILE_DU_SCAN = {
  largeurViseur: 216,
  hauteurViseur: 112,
  traceCoins: 'M2 24V8a6 6 0 016-6h16M192 2h16a6 6 0 016 6v16M214 88v16a6 6 0 01-6 6h-16M24 110H8a6 6 0 01-6-6V88',
  hautTraitLecture: 55,
  ecartViseurAide: 16,
  marge: 10,
  bas: 30,
  rayon: 18,
  padHaut: 10,
  padDroite: 8,
  padBas: 14,
  padGauche: 16,
  hauteurEntete: 40,
  retraitEntete: 8,
  hauteurLigne: 50,
  ecartLigne: 10,
  ecartTextes: 3,
  lignesVisibles: 4.5, // half a row tells that the list scrolls
  zoneCroix: 44,
  dessinCroix: 15,
  fondCroixAppui: COULEURS.fondNote,
  hauteurG: 15,
  ecartG: 7,
  hautPied: 12,
} as const;

/** The camera that photographs a cover, a pile or a shelf. */
export const PHOTOGRAPHIER = {
  cadre: { largeur: 180, hauteur: 270, equerre: 28, trait: 2 },
  cadreDeLaPile: { largeur: 280, hauteur: 186 },
  sousLeCadre: 18,
  ecartPrecision: 4,
  largeurTexte: 260,
  largeurTexteDeLaPile: 304, // its sentences stand on one line each
  largeurChoisir: 120,
  zoneDuCompte: 44,
  vignette: { largeur: 40, hauteur: 60, rayon: 4, ecart: 12 },
  bandeauLu: { padVertical: 12, ecart: 12 },
} as const;

/** The summary of the books read from photos. */
export const BILAN_DES_PHOTOS = {
  recherchesEnMemeTemps: 3,
  opaciteDeja: 0.45, // a book that is already at home
  bordDuDos: COULEURS.filetPuce,
  ecartDesLiens: 20,
  padLigne: 14,
  padAlerte: 12,
  rayonAlerte: 8,
  ecartAlerte: 8,
  padPied: 12,
  ecartPied: 12,
  partReprendre: 1,
  partAjouter: 1.6,
} as const;

/** The offer to photograph a shelf, and the search for one unread spine. */
export const ETAGERE_PHOTOGRAPHIEE = {
  entree: { hauteur: 56, icone: 22, chevron: 18, ecart: 12 },
  ecartDeLaFeuille: 14,
  dosDeLaTranche: { largeur: 24, hauteur: 96 },
  titresAuPlus: 5,
} as const;
