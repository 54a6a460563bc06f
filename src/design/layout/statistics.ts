import { ESPACES } from '../tokens/spacing';

/** The statistics: the screen, its pages, their lists and the choice of a period. */
export const CARTOGRAPHIE = {
  marge: 20, // side margin of the pages; a page is the window width less twice this
  partager: 22,
  texteAgrandi: 1.3,
  fonduDePeriode: 160, // ms
  ecouteDuDefilement: 100, // ms
  hautDePage: ESPACES.tresPetit,
  avantLeTitreDePage: ESPACES.grand,
  basDePage: ESPACES.grand,
  ecartChiffreLibelle: 10,
  ecartSousLeTitreHuit: 10,
  ecartAvantLeBouton: ESPACES.tresGrand,
  hauteurBouton: 48,
  ecartSousLeBouton: 10,
  hautDuColophon: 28,
  ecartColophon: 6,
  corpsDuColophon: 14, // size of the wordmark at the foot
  ecartEtatVide: ESPACES.petit,
  ligne: 44,
  corps: 14, // of names and counts
  legende: { ecart: 6 },
  affiner: { coche: 20 }, // check mark of the chosen view in the period sheet
  // View lines and period chips of the period sheet.
  periodes: {
    ligneToute: 48,
    pastille: 34,
    rayon: 8,
    ecart: 8,
    padding: 12, // side inner margin of a chip
    contour: 1,
    corps: 13,
  },
  // The month calendar of the period sheet.
  calendrier: {
    ligne: 32,
    ecart: 2,
    rayon: 8,
    initiales: 10,
    corps: 13,
    point: 4,
    sousLeNumero: 2,
    legende: 12,
    ecartLegende: 6,
  },
  voirLeDetail: {
    hauteur: 40,
    zone: 44,
    rayon: 8,
    marge: 16,
    chevron: 16,
    ecart: 4,
    basDePage: 12,
  },
  // Detail lists (one line per country, language, century, genre, author or publisher).
  detail: {
    nom: { pays: 98, langue: 98, siecle: 98, genre: 104, auteur: 140, maison: 150 },
    barre: 6,
    nombre: 30,
    chiffre: 8, // room for each sign of a longer count
    chevron: 16,
    ligne: 44,
    ecartBarre: 12,
    premiereLigne: 52,
    legende: { largeur: 14, hauteur: 6, ecart: 6, entre: 16 },
  },
  // The summary page.
  bilan: {
    chiffre: 56, // size of the big figure; line height 1.17 times, to the nearest whole number
    sousLeTitre: 8,
    avantLesDos: 12,
    sousLesDos: 6,
    avantLesStatuts: 8,
    avantLaPhrase: 16,
    statut: {
      min: 36,
      max: 46,
      retrait: 22,
      picto: 18,
      ecart: 8,
    },
    porte: { hauteur: 60, rayon: 8, ecart: 8, haut: 12, padding: 10, valeur: 20, chevron: 14 },
    dosTitre: { ecart: 4, rayon: 2, partDuTitre: 0.92, appui: 0.8 },
  },
  dosEnPointille: { nombre: 20, ecart: 4, hauteur: 56, variation: 6, planche: 3, trait: 1, tiret: 3, blanc: 2 }, // the dotted shelf drawn when a page has no books
  reponse: { corps: 30, ligne: 33, haut: 8 },
  // Line heights of the pages.
  hauteurDesLignes: {
    min: 30, // minimum of any page line
    pays: 60,
    langues: 74,
    siecles: 58,
  },
  // Genre lines drawn as dots.
  points: {
    min: 34,
    max: 46,
    sousLeNom: 6,
    legende: 6,
  },
  // Authors page: a row of small covers under each author, the read ones marked.
  galerie: {
    largeur: 37,
    hauteur: 54,
    rayon: 2,
    deborde: 3,
    bord: 2,
    lisere: 1.5,
    sousLeNom: 6,
    entre: 10,
    corps: 16,
    coche: { pastille: 15, lisere: 1.5, picto: 11 },
  },
  piles: { largeur: 72, ecart: 14, sousLaPlanche: 7, corps: 13, entreRangees: 14, parRangeeEnGrand: 2 }, // publishers page: piles on a plank, three to a row
  // The world map.
  carte: {
    haut: 12,
    lisere: 1.2,
  },
  langue: { corps: 21, barre: 8, ecart: 6, avantLaBarre: 4, sousLaBarre: 10, min: 30 },
  // The page dots and arrows.
  pagination: {
    hauteur: 44,
    marge: ESPACES.petit,
    cible: 44,
    fleche: 20,
    point: 6,
    pointActif: 16, // width of the current page’s dot
    ecartPoints: 6, // also the touch overflow of each dot
  },
  planche: { haut: 14, parRangee: 3, ecart: 6, rayon: 3, filet: 1 }, // recapitulation page: thumbnails of the share cards
  frise: { haut: 12, repere: 17, corpsDesReperes: 10, coche: 3.5, hautDuCasier: 20 }, // time page: the timeline
  conduite: { ecart: 6, minimum: ESPACES.moyen, point: 1, blanc: 2 }, // dotted leader of an index line
  // The one-book page.
  livre: {
    couverture: 170,
    sousLaCouverture: 16,
    titre: 22,
    auteurs: 14,
    avantLesTraces: 18,
    traces: 48,
    libelle: 14,
    ecartTraces: 10,
  },
  // The book-and-quotation page.
  citation: {
    couverture: 128,
    hauteur: 190,
    ecart: 16,
    avantLesTraces: 16,
    traces: 52,
    avant: 22,
    filet: 1.5,
    retrait: 14,
    corps: 18,
    ligne: 28,
    avantLaPage: 10,
    page: 12,
  },
  // The rhythm page.
  rythme: {
    haut: 22,
    bas: 10,
    ecartTitre: ESPACES.moyen,
    hautDesLignes: ESPACES.grand,
    corps: { repere: 10, valeur: 11, total: 12 }, // of the figures in the drawing
    mesureMax: 50, // maximum height of the measure
    legende: { haut: 8, entre: 14, ecart: 6, trait: 4, hauteurDuTrait: 14, point: 4.4 },
  },
  // Setting rows of the share sheet.
  partage: {
    ligne: 48,
    ecartLigne: 12,
    ecartTextes: 3,
    hautDesReglages: 10,
    reglageEteint: 0.4, // opacity of a disabled setting
  },
} as const;

/** The share images of the statistics, and the frame of every share image. They are laid out 1080 wide. */
export const CARTES_DE_LA_CARTOGRAPHIE = {
  largeur: 1080,
  formats: {
    story: {
      hauteur: 1920,
      haut: 250,
      cotes: 96,
      bas: 320,
      ecart: 56,
      ecartDuCorps: 56,
      centre: true,
      titre: 78,
      lead: 96,
      chiffre: 120,
      padChiffres: 36,
      texte: 30,
      ecartLignes: 26,
      nom: 260,
      compte: 110,
      colonnes: 300,
      couverture: 330,
      titreDuLivre: 72,
      auteursDuLivre: 32,
      livreEnColonne: true,
    },
    carre: {
      hauteur: 1080,
      haut: 84,
      cotes: 84,
      bas: 72,
      ecart: 40,
      ecartDuCorps: 36,
      centre: false,
      titre: 60,
      lead: 72,
      chiffre: 96,
      padChiffres: 26,
      texte: 24,
      ecartLignes: 18,
      nom: 220,
      compte: 90,
      colonnes: 200,
      couverture: 240,
      titreDuLivre: 56,
      auteursDuLivre: 26,
      livreEnColonne: false,
    },
  },
  etiquette: {
    corps: 22,
    approche: 3,
  },
  filet: 1.5,
  interligne: { titre: 1.17, texte: 1.2, note: 1.4, auteurs: 1.3 },
  chiffres: { ecart: 24, ecartLibelle: 12 },
  legende: { trait: 48, epaisseur: 4, ecart: 14, entre: 40 },
  serrageAuPlus: 0.6, // how small a body that is too tall may be drawn
  barre: 4,
  ecartDansLaLigne: 20,
  dessins: {
    lisere: 2.5,
    langue: 1.5, // a language name is drawn at the text size × 1.5
    sousLaLangue: 8,
    barreDeLangue: 8,
  },
  colonnes: { ecart: 18, ecartValeur: 10, ecartReperes: 14, reserve: 50, filetAVenir: 4, barreMin: 4 },
  livre: { ecart: 48, ecartTextes: 22, rayon: 10 },
  citation: {
    carre: { couverture: 180, corps: 34 },
    story: { couverture: 300, corps: 44 },
    interligne: 28 / 18,
    filet: 4.5,
    retrait: 42,
    avant: 40,
    avantLaPage: 24,
  },
  trace: {
    rayon: 24,
    padVertical: 44,
    padHorizontal: 48,
    ecart: 28,
    marque: 72,
    largeurMarque: 44,
    corps: 38,
    interligne: 1.5,
    reference: 22,
    hautDeLaReference: 16,
  },
  pied: {
    haut: 30,
    marque: 34,
    devise: 26,
    ecart: 20,
  },
} as const;

/** The share image of the wishes. */
export const CARTE_DE_MES_ENVIES = {
  etiquette: { story: 26, carre: 22, approche: 3 },
  trait: { story: { largeur: 120, haut: 28 }, carre: { largeur: 100, haut: 24 }, epaisseur: 4 },
  story: {
    ecartLivres: 64,
    ecartRangee: 48,
    ecartTextes: 14,
    dos: { largeur: 170, hauteur: 255, rayon: 8, padV: 19, padH: 17, titre: 24, nom: 13 }, // the drawn spine of a wish
    titre: 62,
    auteur: 34,
    lieu: 30,
    icone: 30,
    avantLeLieu: 8,
    ecartLieu: 14,
    serree: {
      ecartLivres: 28,
      ecartRangee: 32,
      dos: { largeur: 96, hauteur: 144, rayon: 8, padV: 11, padH: 10, titre: 15, nom: 9 },
      titre: 40,
      auteur: 26,
      lieu: 24,
      icone: 24,
    },
    autres: 30, // the line that counts the wishes left out
    avantAutres: 28,
  },
  carre: {
    ecartColonnes: 42,
    ecartColonne: 22,
    dos: { largeur: 276, hauteur: 414, rayon: 8, padV: 30, padH: 28, titre: 30, nom: 15 },
    titre: 38,
    auteur: 24,
    lieu: 22,
    icone: 22,
    ecartLieu: 10,
    autres: 24,
  },
  interligne: { titreDuDos: 1.18, titre: 1.1, titreCarre: 1.15, texte: 1.2 },
  approcheDuNom: 0.14, // letter spacing of the name on a spine, as a share of its size
  traitIcone: 1.5,
} as const;
