import { COULEURS } from '../tokens/colours';
import { FEUILLE } from '../tokens/controls';
import { selonLeMode } from '../tokens/mode';
import { ESPACES, MESURES } from '../tokens/spacing';
import { POLICES } from '../tokens/type';
import { PETITES_CAPITALES } from './figures';

/** The notebook, the act of keeping a trace, the blank page and the page camera. */
export const MON_CARNET = {
  feuille: {
    largeurDosLivre: 26,
    ecartLigneLivre: 11, // a book line in the choose-a-book sheet
    tailleChevron: 16, // the fold chevron of a notebook section
    lettre: { width: 32, height: 24 }, // one letter beside the directory of themes
  },
  onglet: {
    hauteurListeLivres: FEUILLE.hauteurListe, // maximum height of the book list in the choose-a-book sheet
    espaceBasDeListe: 28,
  },
  vide: {
    margeVerticale: 34,
    ecart: ESPACES.petit,
    largeurTexteMax: 260,
  },
  // A trace line.
  ligne: {
    marge: 40,
    ecartTexte: 12,
    margeVerticale: 12,
    ecartDessous: 5,
    lignesMax: 2, // lines of text shown
    caseSigne: 24,
    hautDuTexte: 2,
    coins: 21, // size of the photo-corners sign that marks a photo trace in the sign cell
    onde: { hauteur: 19, trait: 2.5, ecart: 2 },
    photo: {
      cote: 64,
      picto: 22, // in place of a photo whose file is missing
      bord: 2,
      ecartLegende: 12,
      lignesLegende: 2,
      ecartDessous: 8,
      paysage: 2, // a landscape photo stretches to the line’s width at a 2 : 1 ratio
    },
  },
  // The featured trace at the top.
  exergue: {
    padHaut: 16,
    padCotes: 18,
    padBas: 14,
    lignesCitation: 6,
    lignesNote: 4,
    retraitLivre: 30,
    ecartMoment: 6,
    ecartLivre: 10,
    photo: { hauteur: 150, bord: 4 },
  },
  periode: { haut: 22, bas: 2, ecartFilet: 10 },
  recherche: {
    hauteurProposition: 48,
    colonneGenre: 50,
    ecartDansLaLigne: 12,
    ecartMenu: 4,
    saisieMin: 80, // minimum width of the typing area once labels are present
    etiquette: { hauteur: 28, pad: 8, ecart: 6, croix: 14, debord: 8, largeurMax: 220 },
  },
  // The by-book view.
  parLivre: {
    couverture: 40,
    ecartTete: 12,
    ecartSousTitre: 2,
    haut: 22,
    filet: 1,
    margeVerticaleTete: 12,
    marge: 52,
    repereMax: 45, // the widest page mark beside a sign
    motDuRepereMax: 48, // its longest word, reckoned in a typeface that is a little wider
    lienToutes: 44,
    coins: 15, // the photo-corners sign in the by-book view
  },
  parPaquet: 60, // lines shown per batch
  avantLeBas: 600, // distance from the end of the list that loads the next batch
  debordDuG: { ligne: 8, exergue: 9, tiers: 18, page: 8 },
  export: {
    delaiDuChargement: 2000, // ms
    hauteurDuG: 34,
    retraitDesLivres: 16,
    airAvantLeBouton: 16,
  },
  // The keep-a-trace line and tray.
  garder: {
    hauteur: 64,
    marge: 20,
    ecartBloc: MESURES.ecartHorizontal,
    ecartIcone: 10,
    hauteurBloc: 24,
    caseIcone: 22,
    plume: 22,
    traitPlume: 1.5,
    croix: 18,
    traitCroix: 1.8,
    plateau: {
      ecartLigne: 8,
      rayon: MESURES.rayonCarte,
      hauteurTete: 44,
      padTete: MESURES.ecartHorizontal,
      ecartTete: 6,
      ecartChanger: 6,
      debordChanger: { top: 14, bottom: 14, left: 8, right: 8 },
      hauteurTiers: 104,
      caseSigne: 48,
      ecartMot: 8,
      descenteGuillemet: 5,
      descenteG: 2,
      vignette: { largeur: 30, hauteur: 40, bord: 3 },
      opaciteEteinte: 0.4,
      signeVoix: { hauteur: 36, trait: 3, ecart: 3 },
    },
  },
  ondeDeLaVoix: [0.35, 0.7, 1, 0.6, 0.85, 0.4],
  // Recording and playback.
  voix: {
    hauteurBarre: 44,
    margeBarre: 20,
    hauteurPour: 28,
    padSousPour: 6,
    ecart: 10,
    progression: { largeur: 200, epaisseur: 2 },
    ecrire: { trait: 3, ecart: 3, hauteur: 56, haut: 22 }, // the large wave while recording
    pied: { haut: 10, cotes: 20, bas: 16 },
    hauteurArreter: 48,
    arret: 16,
    lecture: {
      padVertical: 12,
      padCotes: 14,
      rond: 40,
      picto: 16,
      ecart: 12,
      trait: 2,
      ecartBarres: 2,
      hauteur: 24,
      pasDuLecteurDEcran: 10, // seconds
      opaciteEteinte: 0.4,
    },
    lignesDuMot: 3,
    periodeOnde: 900, // ms
    marge: { hauteur: 16, trait: 2, ecart: 2 },
    exergue: { hauteur: 20, trait: 2, ecart: 2 },
    barre: { hauteur: 18, trait: 2, ecart: 2 }, // the wave sign at each place where a voice is shown
  },
  // Writing a trace.
  pageBlanche: {
    hauteurBarre: 44,
    margeBarre: 16,
    hauteurGarder: 40,
    padGarder: 16,
    debordAnnuler: { top: 10, bottom: 10, left: 12, right: 12 }, // touch overflow of the cancel and close words
    padOnglets: { cotes: 24 }, // side margin of the voice panel
    padCorps: { haut: 24, cotes: 28, bas: 24 },
    ecartCorps: 14,
    hauteurGuillemet: 36,
    ecartRepere: 10,
    padSousRepere: 6,
    reglure: 28,
    marge: 26,
    ecartTexteNote: 12,
    lignesMinNote: 8,
    bordPhoto: 6,
    hauteurSansPhoto: 180,
    padPied: { haut: 12, cotes: 20, bas: 28 },
    ecartPied: 10,
    ecartThemes: 8,
    largeurNomDeRangee: 84,
    padTheme: { vertical: 7, cotes: 10 },
    traitChoisi: 1.5,
    padCarte: { vertical: 10, cotes: 12 },
    ecartCarte: 12,
    dos: 28,
    ecartTextesCarte: 3,
    debordLien: { top: 12, bottom: 12, left: 8, right: 8 },
    airAvantRepere: 16,
    hauteurChamp: 48,
    ecartChamps: 16,
    plusDuTheme: 14,
    ecartPlus: 4,
    ecartBoutonsPhoto: 12,
  },
  // The page camera.
  appareil: {
    hauteurBarre: 44,
    margeBarre: 16,
    ecartBarre: 12,
    debord: { top: 12, bottom: 12, left: 12, right: 12 },
    margeCadre: { vertical: 12, cotes: 28 },
    coin: 28,
    traitCoin: 2,
    hauteurBas: 110,
    margeBas: 24,
    largeurCote: 84,
    anneau: 3,
    pastille: 54,
    bouton: { pad: 8, rayon: 8, icone: 20, ecart: 4 },
  },
} as const;

/** One trace in full. */
export const NOTE_DU_CARNET = {
  margeEnTete: 10,
  cible: 44,
  marge: 24,
  hautDuTitre: 14,
  hautDuType: { citation: 0, note: 24, photo: 16, voix: 16 }, // top space by kind of trace
  voix: { signe: 28, trait: 3, ecart: 3, ecartDesBlocs: 16 },
  airAuDessusDuLivre: 20,
  centreOptique: { dessus: 2, dessous: 3 },
  citation: { ecart: 14, remontee: 32 },
  note: { filet: 1, largeurG: 14, ecartG: 12 },
  photo: { hauteur: 340, rayon: 4, picto: 34 },
  // The book band pinned at the bottom.
  livre: {
    cotes: 12,
    bas: 30,
    lien: 44,
    couverture: 40,
    rayonCouverture: 4,
    padHaut: 10,
    padDroite: 14,
    padBas: 10,
    padGauche: 10,
    ecart: 12,
    ecartTextes: 4,
  },
  ecartDuMessage: 12,
} as const;

/** The transcription under a voice. */
export const RETRANSCRIPTION = {
  signe: { hauteur: 16, trait: 2, ecart: 2 },
  ecartSigne: 8,
  ecartIntitule: 6,
  lignesRepliees: 2,
  encreDuTexte: selonLeMode(COULEURS.texteCourant, COULEURS.textePrincipal),
  typo: {
    attente: { fontFamily: POLICES.titre400Italique, fontSize: 14, lineHeight: 20 },
    texte: { fontFamily: POLICES.lecture400, fontSize: 15, lineHeight: 22 },
    echec: { fontFamily: POLICES.texte400, fontSize: 13, lineHeight: 18 },
  },
} as const;

/** Copying a passage from a photographed page. */
export const RECOPIER = {
  marge: 16,
  rembourrage: 20,
  rayon: 3,
  retrait: 18,
  retraitDeLaSuite: 36,
  numero: { trait: 1.5, taille: 22, cotes: 6 },
  poignee: { rond: 10, tige: 2, zone: 44 },
  sousLaPage: 14,
  pied: { haut: 12, cotes: 16, bas: 16, ecart: 10 },
  bouton: 48,
  cases: { hauteur: 34, rayon: 8, largeur: 92, ecart: 6 },
  passageLignes: 3,
  rien: 36,
  barre: { hauteur: 44, cotes: 16 },
  bordDuDefilement: 48,
  pasDuDefilement: 12,
  appuiLong: 450, // ms
  glisse: 8,
  lien: { icone: 18, zone: 44, ecart: 8 },
  attente: { g: 34, ecart: 12 },
  selection: selonLeMode('rgba(176, 74, 46, 0.20)', 'rgba(210, 114, 79, 0.30)'), // the background of selected words
  typo: {
    page: { fontFamily: POLICES.lecture400, fontSize: 13.5, lineHeight: 26 },
    numero: { fontFamily: POLICES.lecture400, fontSize: 12, lineHeight: 16 },
    aide: { fontFamily: POLICES.texte400, fontSize: 13, lineHeight: 18 },
    titre: { fontFamily: POLICES.texte600, fontSize: 14, lineHeight: 20 },
    barre: { fontFamily: POLICES.texte400, fontSize: 16, lineHeight: 22 },
    passage: { fontFamily: POLICES.titre400Italique, fontSize: 15, lineHeight: 22 },
    repere: { fontFamily: POLICES.texte400, fontSize: 13, lineHeight: 18 },
    numeroDuRepere: { fontFamily: POLICES.titre500, fontSize: 13, lineHeight: 18, fontVariant: PETITES_CAPITALES },
    attente: { fontFamily: POLICES.texte400, fontSize: 14, lineHeight: 20 },
    rienTitre: { fontFamily: POLICES.titre500, fontSize: 20, lineHeight: 28 },
    rienPhrase: { fontFamily: POLICES.texte400, fontSize: 14, lineHeight: 21 },
    lien: { fontFamily: POLICES.texte600, fontSize: 13, lineHeight: 18 },
    lienBas: { fontFamily: POLICES.texte600, fontSize: 14, lineHeight: 20 },
    recopie: { fontFamily: POLICES.texte400, fontSize: 12, lineHeight: 16 },
    cases: { fontFamily: POLICES.texte600, fontSize: 13, lineHeight: 18 },
  },
} as const;

/** The sheet shown when the microphone is refused. */
export const REFUS_DU_MICRO = {
  apresLeTitre: 6,
  corps: { haut: 36, ecart: 22, bas: 8 },
  signe: { hauteur: 26, trait: 2.5, ecart: 2.5 }, // the voice sign drawn in the secondary text colour
  retraitDuBouton: 12,
  lien: 44,
} as const;
