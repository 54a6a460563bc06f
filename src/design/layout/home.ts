import { COULEURS, FIXES } from '../tokens/colours';
import { EN_TETE, MESURES } from '../tokens/spacing';
import { REGLAGES } from './settings';

const ZONE_DES_REGLAGES = EN_TETE.zoneOutil;

/** The home page. */
export const ACCUEIL = {
  margeContenu: 20,
  hautAvantEnTete: 36,
  retraitDuTexte: 40, // room for the drop cap
  lettrine: { corps: 136, gauche: -49, haut: -19 },
  reculOptiqueDuTitre: 2,
  ecartTitreReglages: 8,
  enTeteDuJour: { dateDescendue: 8, sousLaDate: 4 },
  phrase: {
    haut: 12,
    lignes: 2, // kept free even for a short sentence, so that the head doesn't move
    debord: 11,
    retrecitJusqua: 0.8,
  },
  reglages: {
    zone: ZONE_DES_REGLAGES,
    icone: 24,
    trait: 1.5,
    haut: -7,
    droite: -10,
    debordDuRond: (REGLAGES.profil.rond - ZONE_DES_REGLAGES) / 2, // the reader's circle is larger than the gear's zone
  },
  // The head that stays once the page has scrolled.
  fige: { seuil: 8, hauteur: 58, rond: 44, ecartDate: 2 },
  rubrique: {
    haut: 26,
    sousLeTitre: 12,
    ecartDuFilet: 12,
    zoneDuLien: 44,
    chevron: { taille: 14, trait: 2, ecart: 6 },
  },
  boutons: {
    hauteur: 52,
    fond: COULEURS.fondAppui,
    appui: COULEURS.parchemin,
    marge: 14,
    icone: 20,
    traitIcone: 1.5,
    ecartIcone: 10,
    plume: { angle: -8, duree: 280, pointe: '27% 79%' }, // it tilts about its nib, then the page opens
  },
  colophon: { haut: 36, bas: 32 },
  margeMessage: 12,

  // The current reading, its session, and the pile of books to read.
  widget: {
    hauteur: 128,
    texteQuiGrandit: 76, // added to the height for a text twice as large
    echelleMax: 1.5,
    couverture: 84,
    debord: 14,
    initiale: { corps: 28, marge: 8 },
    marge: { haut: 14, cotes: 16, bas: 15 },
    texteAGauche: 116,
    placeDuBouton: 56,
    coinDuBouton: 14,
    bouton: 48,
    triangle: 20,
    ecart: 4,
    ecartProgression: 6,
    trait: 3,
    rayonDuTrait: 2,
    debordLienDesPages: 9,
    ecartPointEtat: 8,
    tailleFleche: 16,
    traitFleche: 1.8,
    pagination: {
      haut: 10,
      barre: { largeur: 18, hauteur: 6, rayon: 3 },
      point: 6,
      ecart: 6,
      active: COULEURS.action,
      autres: COULEURS.sable,
    },
    seance: {
      encre: FIXES.papierSurUneCouleur,
      piste: 'rgba(255, 251, 243, 0.28)',
      repli: '#3A2E28', // when the cover gives no colour that can be read on
      appui: 0.85,
      ecart: 3,
      hautDuTitre: 3,
      point: 6,
      bordDuPoint: 1,
      ecartDuPoint: 6,
      bouton: 46,
      bordDuBouton: 1.5,
    },
    ligneEnSeance: { hauteur: 44, texteQuiGrandit: 16, icone: 18, carreArret: 14, ecart: 6 },
    pile: {
      eventail: { largeur: 84, hauteur: 96 },
      devant: { largeur: 64, hauteur: 96 },
      derriere: [
        { largeur: 60, hauteur: 90, gauche: 6, haut: 2, angle: '3deg' },
        { largeur: 56, hauteur: 84, gauche: 13, haut: 4, angle: '6.5deg' },
        { largeur: 52, hauteur: 78, gauche: 20, haut: 6, angle: '10deg' },
      ],
      ecartDuLivre: 14,
      ecartDesTextes: 3,
      origine: { icone: 14, ecart: 6 },
      eteinte: 0.35, // an arrow that leads nowhere
      fondu: 200, // ms, half to leave and half to come back
    },
    envies: { chevron: 16, zoneChevron: { largeur: 36, hauteur: 44 } },
    premierLivre: { hauteur: 128, ecart: 4, avantLeBouton: 14 },
  },

  // The daily cards, one on top of the others.
  pile: {
    haut: 36,
    sousLeTitre: 12,
    hauteurMin: 200,
    sousLaPile: 12,
    placeDuSigne: 30,
    dessous: { decalage: 10, echelle: 0.965, inclinaison: 1.4 },
    inclinaison: { auFil: -1.6, decouverte: 1.3 },
    ombre: '0px 12px 20px -16px rgba(36, 25, 21, 0.55)',
    geste: {
      prise: 8,
      seuil: 50,
      tour: 18, // points of travel for one degree
      depart: { x: -380, angle: -14, duree: 240 },
      retour: 260, // ms
      courbe: [0.2, 0.7, 0.3, 1],
    },
  },

  // The torn page that shows a trace: paper, whatever the look of the app.
  trace: {
    largeur: '88%',
    decalage: '7%',
    inclinaison: '-1.5deg',
    hauteurMin: 176,
    papier: FIXES.papierDeLaLettre,
    contour: { couleur: FIXES.filetDeLaLettre, trait: 0.7 },
    dechirure: { min: 1, max: 7, points: 41 },
    ombre: {
      couleur: FIXES.encreDeLaLettre,
      couches: [
        { y: 3, opacite: 0.05 },
        { y: 5, opacite: 0.045 },
        { y: 7, opacite: 0.04 },
        { y: 9, opacite: 0.035 },
        { y: 11, opacite: 0.025 },
        { y: 13, opacite: 0.015 },
      ],
      debord: 14,
    },
  },

  nouveauxVenus: {
    combien: 3,
    ligne: 56,
    ecart: 12,
    ecartDesTextes: 2,
    chevron: 18,
    couverture: { largeur: 24, rayon: 2, liseret: 1.5, chevauchement: 10 },
  },
} as const;

/** Moving, removing and restoring the sections of the home page, there or in the settings. */
export const MODIFIER_L_ACCUEIL = {
  entree: 500, // ms of press that start the edit mode
  soulever: 200, // ms of press that lift a section
  echelle: 1.02,
  fondu: 160, // ms
  voisines: 200, // ms
  pose: 180, // ms
  fonduReduit: 120, // ms
  bordHaut: 100,
  bordBas: 56,
  pasMax: 8, // points scrolled in one frame, at the very edge
  tremblement: {
    pleine: 0.5,
    demi: 1,
    dureeMin: 280,
    dureeMax: 340,
    departMax: 300,
  },
  demi: { colonnes: 10 },
  cadre: {
    marge: 6,
    rayon: 12,
    couleur: COULEURS.filetNote,
    souleve: COULEURS.sable,
    fond: COULEURS.fondCarte,
  },
  croix: { disque: 22, lisere: 2, croix: 12, trait: 1.8, zone: 44 },
  termine: { hauteur: 32, marge: 14, rayon: MESURES.rayonCarte, zone: 44 },
  consigne: 'Glisse les rubriques pour changer leur place.',
  message: { duree: 5000, dureeLecteur: 10000 }, // ms, without and with a screen reader
  reglage: {
    ligne: 56,
    colonneCroix: 26,
    colonnePoignee: 44,
    debordPoignee: 12,
    ecart: 12,
    plus: { cercle: 22, contour: 1.5, signe: 12, trait: 1.6 },
    sousLaPhrase: 4,
    eclairage: { duree: 1200, fondu: 600 }, // ms
  },
} as const;

/** What is lifted to be moved casts a shadow, and stands above its neighbours. */
export const DISPOSER = { ombre: { opacite: 0.16, rayon: 10, decalage: 4, relief: 4 } } as const;
