import { COULEURS } from '../tokens/colours';
import { selonLeMode } from '../tokens/mode';

/** The list of wishes, and its door in My books. */
export const MES_ENVIES = {
  marge: 20,
  barre: { icone: 24, zone: 44 },
  bilan: { avantLaListe: 8 },
  ligne: {
    marge: 14,
    ecart: 12,
    largeurDUnChiffre: 7,
    colonneRang: 14, // two figures, even when there are fewer than ten wishes
    auDessusDuRang: 2,
    ecartColonne: 4,
    auDessusDuMot: 4,
    colonneSigne: 18,
    ecartSigne: 8,
    icone: 14,
    poignee: 20,
    zonePoignee: 44,
    debordPoignee: 12,
  },
  intertitre: { premier: 12, autres: 22, bas: 2, ecart: 10, icone: 16 },
  trouvesParLeLieu: 14,
  bouton: {
    hauteur: 56,
    rayon: 8,
    margeGauche: 14,
    margeDroite: 12,
    ecart: 10,
    icone: 20,
    chevron: 20,
    opaciteAuToucher: 0.85,
  },
  depuisLivres: {
    porteHaut: 0,
    porteBas: 22,
    groupeHaut: 30,
    phraseHaut: 40,
    phraseCotes: 8,
    annulerHaut: 22,
  },
  soulevee: { rayon: 8, margeCote: 10, rotation: '-1deg' },
  trait: { epaisseur: 4, rayon: 2, opacite: 0.5, marge: 6 }, // where a lifted wish will land
} as const;

/** Wishes ticked to be shared or removed. */
export const SELECTION = {
  marge: 20,
  zone: 44,
  debordGauche: 11,
  debordDroite: 10,
  case: 22,
  rayonCase: 5,
  traitCase: 1.5,
  coche: 14,
  margeLigne: 12,
  ecart: 12,
  ecartTextes: 2,
  opacitePale: 0.55,
  couverture: { largeur: 36, hauteur: 54, rayon: 4, marge: 5 },
  pied: { haut: 12, bas: 34 },
  ecartPied: 12,
  partAnnuler: 1,
  partAction: 1.6,
} as const;

/** Every list whose rows are moved by their handle. */
export const RANGER = {
  pose: 180, // ms
  voisines: 120, // ms
  bord: 60,
  pasDeDefilement: 12,
  battement: 16, // ms
} as const;

/** The words at the foot of the shelves, on a thread held by two brackets. */
export const GESTE_DE_L_ETAGERE = {
  hauteur: 72,
  basDuFil: 14,
  padMots: 14,
  sousLesMots: 3,
  fil: 1.5,
  equerre: { largeur: 10, hauteur: 8, retrait: 6 },
} as const;

/** An open shelf that waits for its books. */
export const ETAGERE_VIDE_OUVERTE = {
  haut: 22,
  ecart: 18,
  places: {
    trait: 1.5,
    tirets: [4, 3],
    rayon: 2,
    papier: selonLeMode('rgba(234,223,205,0.55)', 'rgba(53, 41, 31, 0.55)'),
    face: { largeur: 72, hauteur: 108, apres: 6 },
    tranches: [
      { largeur: 16, hauteur: 104 },
      { largeur: 22, hauteur: 116 },
      { largeur: 18, hauteur: 96 },
    ],
    penchee: { largeur: 14, hauteur: 108, angle: '10deg', avant: 4 },
    ecart: 4,
    cote: 24,
  },
  planche: {
    hauteurMin: 28,
    padHaut: 6,
    padBas: 5,
    padCote: 14,
    fil: 1.5,
    chant: 5,
    rayonChant: 2,
    ombre: '0px 6px 6px rgba(107, 74, 58, 0.14)',
  },
  // The label hangs from two threads.
  etiquette: {
    fil: 12,
    ecartDesFils: 120,
    largeurMax: 248,
    padHaut: 10,
    padBas: 11,
    padCote: 14,
    rayon: 3,
    fond: selonLeMode('#FFFBF3', '#2B201A'),
  },
  textes: { avant: 14, ecart: 8, cote: 28 },
  // Two more places, as long as a shelf holds few books.
  attente: {
    jusquA: 5,
    tranches: [
      { largeur: 16, hauteur: 118 },
      { largeur: 20, hauteur: 128 },
    ],
  },
} as const;

/** The menu that a long press opens beside a row. */
export const MENU_CONTACT = {
  ecartSousAncre: 4,
  margeBord: 16,
  largeurAvecPied: 236,
  picto: 20,
  gommette: 8,
  ecartGommetteLibelle: 8,
  padEntree: 8,
  margeInterieure: 4,
  airDuPied: 10,
  opaciteEteinte: 0.4,
} as const;

/** A reading status that can be touched. */
export const PASTILLE_ACTIONNABLE = { hauteur: 30, padHorizontal: 8, rayon: 15, filet: 1 } as const;

/** Play or pause beside a voice. */
export const BOUTON_DE_LA_VOIX = {
  zone: 44,
  rond: 26,
  filet: 1,
  icone: 9,
  viewBox: '0 0 12 12',
  lecture: 'M3 1.5L10.5 6L3 10.5z',
  pause: 'M2.5 1.5H5V10.5H2.5zM7 1.5H9.5V10.5H7z',
} as const;

/** The developer’s inspector. */
export const ATELIER = {
  fond: COULEURS.fondPage,
  margeBasse: 60,
  tailleChasseFixe: 12,
  interligneChasseFixe: 18,
  tailleChasseFixeTableau: 11,
  tailleCodeTeinte: 8,
  echelleDesApercus: 0.9,
  onglet: 44, // minimum height of a room, a table, a group or a row that can be touched
  tas: { valeur: '40%', barre: 8, compte: 44 },
  grille: {
    id: 66,
    cle: 110,
    livreId: 76,
    titre: 210,
    valeur: 150,
    support: 86,
    editeur: 150,
    editeurId: 76,
    nom: 170,
    nomNormalise: 170,
    etatLecture: 92,
  }, // column widths
  autreColonne: 120,
  pastille: 92,
  nuance: { largeur: 34, hauteur: 22 },
  carreDeLaSonde: 14,
  cle: { fond: COULEURS.fondEtiquette, texte: COULEURS.texteCourant },
  reussite: COULEURS.validation,
  echec: COULEURS.erreurSaisie,
} as const;
