import { selonLeMode } from '../tokens/mode';
import { ACCUEIL } from './home';

/** The Sunday letter. It keeps its colours and paper in both looks. */
export const LETTRE = {
  marge: 20,
  enveloppe: { hauteur: 170, rayon: 4, haut: 8, descente: 122 },
  zone: { fermee: 186, ouverte: 366 },
  corps: {
    pointe: 0.56,
    pli: 0.54,
    contour: 0.7,
    trait: 1,
  },
  rabat: { pointe: 0.58, perspective: 700 },
  surLeRabat: { haut: 9, ecart: 1 },
  signature: { bas: 6 },
  // The wax seal.
  sceau: {
    taille: 40,
    haut: 78,
    rayons: [
      [0.48, 0.52],
      [0.52, 0.47],
      [0.5, 0.53],
      [0.46, 0.48],
    ],
    lumiere: { x: 0.36, y: 0.3, milieu: 0.55 },
    dessin: 22,
    trait: 1.6,
    corpsDuG: 32, // the monogram drawn when there is no emblem
    reduit: 0.85, // its scale once broken
  },
  ombres: {
    corps: [
      { y: 2, opacite: 0.045 },
      { y: 4, opacite: 0.04 },
      { y: 6, opacite: 0.035 },
      { y: 8, opacite: 0.03 },
      { y: 10, opacite: 0.02 },
      { y: 12, opacite: 0.012 },
    ],
    rabat: [
      { y: 1, opacite: 0.05 },
      { y: 2, opacite: 0.04 },
      { y: 3, opacite: 0.03 },
    ],
    sceau: [
      { y: 1, opacite: 0.14 },
      { y: 2, opacite: 0.08 },
    ],
    debord: 14,
  },
  // The sheet.
  feuille: {
    largeur: '88%',
    decalage: '6%',
    hauteur: 200,
    dedans: 22,
    coupe: 60,
    marge: 30,
    plis: ['33.33%', '66.67%'],
    inclinaison: '-1.5deg',
    dedansDeLaFeuille: { haut: 24, cotes: 18, bas: 22 },
    ecart: 12,
    lignesAuPlus: 4, // lines of each trace and caption
    lignesDeLaSource: 2,
    texte: 146, // the height of all those lines, which grows with the print
    grossissementAuPlus: 2,
    signe: { ligne: 48, place: 26, remontee: 11, ecart: 10, debordG: 8 },
  },
  actions: { haut: 310, croix: 18, trait: 1.5, ecart: 8, zone: 44, cote: 6, ecartDeLaPhrase: 2 },
  // Under the words that stand on the veil: the page shows through it, and by day they couldn't be read.
  cartouche: { rayon: 8, vertical: 6, cotes: 14, bas: 12 },
  temps: {
    sceau: 120,
    rabat: 180,
    apresLeSceau: 120,
    sortie: 300,
    descente: 260,
    posee: 560,
    actions: 200,
    fermer: 200,
  },
  courbe: [0.2, 0.7, 0.3, 1],
  // The window.
  fenetre: {
    voile: 300,
    arrivee: 420,
    courbe: [0.34, 1.35, 0.5, 1],
    penche: '6deg',
    posee: '-1deg',
    ecart: 26,
    consigne: 150,
    depart: 300,
    prise: 10,
    geste: 60,
  },
} as const;

/** The yellow of the campaign’s poster, and its ink. */
export const JAUNE_AFFICHE = {
  fond: selonLeMode('#E8B63C', '#DDA935'),
  encre: '#241915',
} as const;

/** The campaign’s card on the home page. */
export const ENCART_DE_LA_MOBILISATION = {
  haut: 16,
  apres: 22,
  apresDeLaRubrique: ACCUEIL.rubrique.haut,
  rayon: 3,
  penche: '-1deg',
  marges: { haut: 14, cotes: 16, bas: 16 },
  bande: { vertical: 5, cotes: 7 },
  titre: 12,
  grossissementDuTitre: 1.5, // at most: its second word must hold on one line
  filet: { haut: 11, epaisseur: 3 },
  phrase: 10,
  croix: { zone: 44, icone: 18, trait: 1.8 },
} as const;

/** The row that leads to the campaign once its card is folded. */
export const PORTE_DE_LA_MOBILISATION = {
  hauteur: 48,
  rayon: 3,
  vertical: 6,
  cotes: 12,
  ecartTextes: 2,
  ecart: 12,
} as const;

/** The poster at the top of the campaign’s page. */
export const AFFICHE_DE_LA_PAGE = {
  rayon: 3,
  marges: { haut: 16, cotes: 16, bas: 18 },
  premier: 12,
  entre: 8,
} as const;

/** The campaign’s page, and its mention on a book or a wish. */
export const PAGE_DE_LA_MOBILISATION = {
  marge: 20,
  haut: 4,
  bas: 32, // or the safe-area inset when larger
  maison: { haut: 24, cartes: 12, entreCartes: 10 },
  pied: 22,
  pasDeConnexion: 3000, // ms
  carte: {
    rayon: 8,
    marge: 14,
    couverture: 56,
    ecartCouverture: 14,
    auteur: 3,
    maison: 6,
    rangee: { haut: 12, ecart: 8 },
    bouton: { hauteur: 44, rayon: 8, vertical: 8, cotes: 12, ecartFleche: 8, appui: 0.85 },
    fleche: 16,
    deplie: 14,
    coche: 16,
    ecartCoche: 6,
    chapitre: { haut: 10, hauteur: 44, fleche: 15, ecart: 6 },
    grossissementEmpile: 1.3,
  },
  garder: { avantLesChoix: 16, entreLesChoix: 10, avantAnnuler: 16 },
  commencer: {
    avantLesBoutons: 20,
    ecart: 8,
    hauteur: 48,
    partAction: 2,
    cotes: 12,
    eteint: 0.4,
    note: { haut: 14, rayon: 8, vertical: 12, cotes: 14, ecart: 10 },
    chrono: 16,
  },
  surLaFiche: { bouton: 10, phrase: 8, sansBouton: 12, hauteur: 44, fleche: 16, flecheDeLEnvie: 18 },
  offreAudio: {
    haut: 26,
    bloc: 12,
    rayon: 8,
    marge: 16,
    onde: { hauteur: 22, trait: 2.5, ecart: 2 },
    ecartOnde: 10,
    quoi: 4,
    phrase: 12,
    exemples: 4,
    bouton: 14,
    condition: 10,
  },
} as const;

/** The list of what’s new. */
export const NOUVEAUTES_DESSIN = {
  avantLaListe: 8,
  entreLignes: 10,
  point: 6,
  ecartDuPoint: 10,
  hautDuPoint: 7,
  avantLeBouton: 20,
} as const;
