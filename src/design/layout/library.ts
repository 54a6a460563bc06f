import { ESPACES } from '../tokens/spacing';
import { POLICES } from '../tokens/type';
import { CHIFFRES_ALIGNES } from './figures';

/** My books: header, tiles, rows, the add button with its fan, and the refine sheet. */
export const LIVRES = {
  enTete: {
    hauteurLigne: 44,
    ecartStatuts: 10,
    traitStatut: 2,
    ecartBilan: 12,
    ecartIconeMot: 6,
    ecartLoupeTexte: 10,
    airAvantLesLivres: 8,
    icone: 15,
    iconeEffacer: 12,
    rapprochementEffacer: 6,
  },
  marge: 20,
  // Tiles.
  grille: {
    colonnes: 3,
    texteAgrandi: { seuil: 1.5, colonnes: 2 },
    opaciteAuToucher: 0.8,
    ecartColonnes: 14,
    ecartRangees: 18,
    sousLaCouverture: 8,
    sousLeTitre: 3,
    // The spine drawn for a book without a cover picture.
    dos: {
      margeHaute: 10,
      margeCote: 9,
      ecart: 6,
      filet: 16,
      opaciteAuteur: 0.92, // the least that can be read on olive
      opaciteFilet: 0.55,
      lignesDuTitre: 5,
    },
    bande: 5,
    trait: 3,
    tiret: 6,
    ecartTirets: 3,
  },
  // Rows.
  liste: {
    hauteurLigne: 88,
    margeLigne: 10,
    ecart: 14,
    couverture: { largeur: 46, hauteur: 68, margeHaute: 7, margeCote: 6, filet: 10, opaciteFilet: 0.6 },
    ecartTextes: 4,
    avantLaPastille: 3,
    pastille: { margeVerticale: 6, margeHorizontale: 9, ecartDetail: 8 },
  },
  // The circular add button.
  plus: {
    diametre: 56,
    marge: 20,
    ombre: 'inset 0 1px 0 rgba(255,251,243,0.22), 0 10px 22px -6px rgba(176,74,46,0.45), 0 2px 4px rgba(36,25,21,0.10)',
    ombreAppui: '0 4px 10px -4px rgba(176,74,46,0.40)',
    descente: 2,
    echelleAppui: 0.96,
    dureeAppui: 90, // ms
    dureeRelache: 280, // ms
    rebond: [0.34, 1.56, 0.64, 1], // a cubic Bézier curve that overshoots
  },
  // The fan of add routes.
  eventail: {
    mouvement: { entree: 280, sortie: 160, reduit: 160, courbe: [0.34, 1.56, 0.64, 1] },
    voileFiniA: 4 / 7, // share of the opening at which the veil is fully shown
    tour: '135deg', // the plus turns into a cross
    decalage: 40, // ms between two routes
    pas: 68, // from one route to the next
    zonePicto: 48,
    picto: 16.5,
    margeDroite: 24,
    ecartMotPicto: 8,
    auDessusDuPlus: 20,
    sansReseau: { largeurEncart: 264, bordDroitEncart: 16, sousLeTitre: 6 }, // the typed-entry card shown first when there is no network
  },
  opaciteMisDeCote: 0.38, // a set-aside book
  // The refine sheet and its kin.
  affiner: {
    hauteurLigne: 48,
    fleches: 22,
    coche: 14,
    ecartDansLaLigne: 10,
    airAvantPremiereSection: 4,
    airAvantSection: 22,
    airSousSection: 6,
    airAuDessusDuPied: 12,
    ecartPied: 20,
    hauteurLigneAffichage: 52,
    margeLigneAffichage: 6,
    cocheAffichage: 18,
    opaciteEteinte: 0.4,
  },
} as const;

/** The author headings of a list sorted by author. */
export const EN_TETE_D_AUTEUR = {
  hauteur: 44,
  avant: 14,
  avantLePremier: 6, // space above the first heading
  chevron: 18,
  ecart: 8,
} as const;

/** A row with a check box. */
export const CASE_A_COCHER = {
  cote: 22,
  rayon: 4,
  coche: 16,
  hauteurLigne: 48,
  margeVerticale: 12,
  ecart: 12,
  ecartTextes: 2,
} as const;

/** The identity block of an author. */
export const IDENTITE = {
  taillePhoto: 72,
  coinsPhoto: 36,
  ecartPhotoTexte: ESPACES.grand,
  espaceAvantBloc: ESPACES.moyen,
  ecartLignesIdentite: ESPACES.tresPetit,
} as const;

/** The page of an author; publishers and collections share its sections. */
export const FICHE_AUTEUR = {
  // A drawn cover for an author’s book that is not in the library.
  couvertureVide: {
    largeur: 84,
    hauteur: 126,
    rayon: 4,
    filet: 1,
    haut: 10,
    cotes: 8,
    bas: 10,
    titre: { fontFamily: POLICES.titre500, fontSize: 12, lineHeight: 15 },
    lignesDuTitre: 5,
    annee: { fontFamily: POLICES.texte400, fontSize: 11, lineHeight: 14, fontVariant: CHIFFRES_ALIGNES },
    plus: 16,
    casePlus: 20,
    bordPlus: 6,
    marquePage: 14,
    ecart: 12,
  },
  hautDeLEnTete: 8,
  rond: 72,
  ecartRondColonne: 16,
  ecartNomLignes: 6,
  hautDeLaColonne: 2,
  ecartLignes: 3,
  avantSection: 30,
  apresSection: 8,
  ecartTitreFilet: 8,
  entreGroupes: 18,
  sousLeCompte: 4,
  zoneLien: 44,
  avantBiographie: 32,
  apresTitreBiographie: 12,
  sousLeTexte: 10,
  airDuFait: 12,
  avantInformations: 24,
  apresInformations: 4,
  hauteurFait: 46,
  ecartLibelleValeur: 16,
  ecartCoteACote: 10,
  sousLeLibelle: 4,
  ecartPuces: 8,
  hauteurPuce: 36,
  margePuce: 12,
  lignesBiographie: 4, // lines of biography shown folded
  margeChamp: 12,
} as const;

/** The page of a publisher, and of a collection. */
export const FICHE_MAISON = {
  rayonCarre: 8,
  margeLogo: 8,
  livresVisibles: 3,
  collectionsVisibles: 5,
  chevron: 18,
  grossissementEmpile: 1.3,
  hauteurEditionLiee: 56,
  vignetteLargeur: 28,
  vignetteHauteur: 42,
} as const;

/** The sheet that joins two publishers. */
export const FEUILLE_DE_REUNION = {
  visuel: 40,
  rayonVisuel: 6,
  ecartCartes: 12,
  margeCarte: 12,
  ecartDansLaCarte: 8,
  avantBoutons: 20,
  entreBoutons: 12,
} as const;

/** The logo square of a publisher’s share image. */
export const CARTE_DE_LA_MAISON = {
  rayonCarre: 12,
  traitCarre: 3,
  margeLogo: 24, // share-card points, multiplied by the card’s scale
} as const;
