import { COULEURS, FIXES } from '../tokens/colours';
import { selonLeMode } from '../tokens/mode';
import { POLICES } from '../tokens/type';
import { CHIFFRES_ALIGNES, PETITES_CAPITALES } from './figures';

/** What the AI proposes: cards, chips, carousel, pins and notices. */
export const FAMILLE_IA = {
  carte: { rayonCouverture: 3 },
  page: {
    marge: 20,
    haut: 12,
    couverture: 92,
    ecartCouverture: 16,
    ecartTextes: 4,
    avantLaRaison: 18,
    avantLeBouton: 18,
    sousLeBouton: 10,
    ecartDesBoutons: 10,
    bas: 32, // or the safe-area inset when larger
  },
  puce: { hauteur: 28, cotes: 10, rayon: 14, ecart: 6, sousLesPuces: 10 },
  encart: { rayon: 8, padding: 16, ecart: 12 },
  modele: { couverture: 30, rayonCouverture: 2, rond: 40, ecart: 12, sousLeModele: 14 }, // the book or author a vein starts from
  carrousel: { debut: 20, carte: 252, ecart: 12, rayon: 8, padding: 16, rangs: 10, couverture: 112 },
  repere: { ligne: 44, point: 6, ecart: 6, long: 16, avantLeCompte: 10 }, // the position marks of the carousel
  epingler: { hauteur: 44, rayon: 8, icone: 17, ecart: 8 },
  encartEpingle: { rayon: 8, haut: 12, cotes: 14, icone: 18, ecart: 10 },
  boutonEpingle: { icone: 16, ecart: 8, couverture: 22, ecartCouvertures: 4, gauche: 16, droite: 14 },
  // The answer chips of the questionnaire and the relaunch chips.
  pastille: {
    hauteur: 40,
    cotes: 13,
    rayon: 20,
    ecart: 8,
    icone: 15,
    sousLaQuestion: 10,
    avantLaQuestion: 18,
  },
  signe: { haut: 18 },
  // The pinned bubble.
  bulle: {
    rayon: 8,
    haut: 10,
    cotes: 14,
    icone: 16,
    ecart: 8,
    duree: 2000, // ms
    bas: 24,
  },
  auteur: {
    portrait: 96,
    tirete: 1.5,
    ecartDuTirete: 3,
    initiale: 0.38,
    encart: { rayon: 6, haut: 10, cotes: 12, ecart: 10 },
  },
  pageAuteur: { portrait: 112, couverture: 48, ecartCouverture: 14 },
  introuvables: { sousLeFilet: 10, ligne: 32, loupe: 14, ecart: 8 },
  liste: { couverture: 64, ecart: 14 },
  premiere: { couverture: 72 },
  sansReseau: { icone: 28, ecart: 10 },
  typo: {
    dOuCaPart: { fontFamily: POLICES.titre400Italique, fontSize: 12.5, lineHeight: 16 },
    toutEcarte: { fontFamily: POLICES.titre500, fontSize: 18, lineHeight: 23 },
    demain: { fontFamily: POLICES.texte400, fontSize: 13.5, lineHeight: 19 },
    titreDeLaPage: { fontFamily: POLICES.titre500, fontSize: 20, lineHeight: 25 },
    auteurDeLaPage: { fontFamily: POLICES.texte400, fontSize: 13, lineHeight: 18 },
    raison: { fontFamily: POLICES.titre400Italique, fontSize: 15, lineHeight: 23 },
    resume: { fontFamily: POLICES.lecture400, fontSize: 15, lineHeight: 22 },
    sourceEnCapitales: {
      fontFamily: POLICES.titre500,
      fontSize: 11,
      lineHeight: 15,
      letterSpacing: 0.88,
      fontVariant: PETITES_CAPITALES,
    },
    puce: { fontFamily: POLICES.texte400, fontSize: 13, lineHeight: 17 },
    pied: { fontFamily: POLICES.texte400, fontSize: 12, lineHeight: 17 },
    pasEncore: { fontFamily: POLICES.titre400Italique, fontSize: 14, lineHeight: 20 },
    titreDuModele: { fontFamily: POLICES.titre500, fontSize: 17, lineHeight: 22 },
    titreDeLaCarte: { fontFamily: POLICES.titre500, fontSize: 16.5, lineHeight: 21 },
    auteurDeLaCarte: { fontFamily: POLICES.texte400, fontSize: 13, lineHeight: 18 },
    phraseDeLaCarte: { fontFamily: POLICES.lecture400, fontSize: 13.5, lineHeight: 20 },
    compte: { fontFamily: POLICES.texte400, fontSize: 12.5, lineHeight: 17, fontVariant: CHIFFRES_ALIGNES },
    bouton: { fontFamily: POLICES.texte600, fontSize: 14, lineHeight: 19 },
    question: { fontFamily: POLICES.texte600, fontSize: 13, lineHeight: 18 },
    pastille: { fontFamily: POLICES.texte600, fontSize: 13, lineHeight: 18 },
    signe: { fontFamily: POLICES.texte400, fontSize: 12.5, lineHeight: 17 },
    bulle: { fontFamily: POLICES.texte400, fontSize: 13, lineHeight: 18 },
    titreDeLEncart: { fontFamily: POLICES.texte600, fontSize: 14, lineHeight: 19 },
    texteDeLEncart: { fontFamily: POLICES.texte400, fontSize: 12.5, lineHeight: 17 },
    libelleDeLEncart: {
      fontFamily: POLICES.titre500,
      fontSize: 12,
      lineHeight: 16,
      letterSpacing: 0.96,
      fontVariant: PETITES_CAPITALES,
    },
    titreDuLivrePourToi: { fontFamily: POLICES.titre500, fontSize: 14, lineHeight: 19 },
    anneeDuLivrePourToi: { fontFamily: POLICES.texte400, fontSize: 12, lineHeight: 16 },
    nomDeLAuteurPropose: { fontFamily: POLICES.titre500, fontSize: 22, lineHeight: 27 },
    nomSurLaCarte: { fontFamily: POLICES.titre500, fontSize: 16.5, lineHeight: 21 },
    aide: { fontFamily: POLICES.texte400, fontSize: 12, lineHeight: 17 },
    introuvables: { fontFamily: POLICES.texte400, fontSize: 12, lineHeight: 19 },
    numeroDeQuestion: { fontFamily: POLICES.texte400, fontSize: 13, lineHeight: 18 },
    reponses: { fontFamily: POLICES.texte400, fontSize: 13, lineHeight: 18 },
    titreDeLaListe: { fontFamily: POLICES.titre500, fontSize: 16.5, lineHeight: 21 },
    titreSansReseau: { fontFamily: POLICES.titre500, fontSize: 17, lineHeight: 22 },
    texteSansReseau: { fontFamily: POLICES.texte400, fontSize: 13.5, lineHeight: 19 },
    prime: { fontFamily: POLICES.texte400, fontSize: 13.5, lineHeight: 19 },
  },
} as const;

/** The page of a discovered book, and the wait for discoveries. */
export const DECOUVRIR = {
  note: { haut: 24, icone: 16, ecart: 10 },
  ouLeTrouver: {
    ligne: 60,
    chevron: 16,
    ecartTextes: 2,
    ecart: 12,
    attente: 15, // height of the small loading mark of a line still looking
  },
  demande: {
    sousProposer: 8,
    attente: 3000, // ms
    hauteurDuG: 15,
    ecartDuG: 8,
  },
  entree: { autour: 8, avant: 16 },
} as const;

/** The sheet offered to a reader without books. */
export const PREMIERE_LECTURE = {
  attente: 600, // ms
  sousLaQuestion: 10,
  avantLEncart: 20,
  avantLeBouton: 22,
  avantLeLien: 4,
  cible: 44,
  encart: { rayon: 8, haut: 12, cotes: 14, ecart: 10, icone: 18, hautDeLIcone: 1 },
  livre: {
    avantLaCouverture: 4,
    couverture: 84,
    sousLaCouverture: 14,
    sousLeRepere: 6,
    sousLeTitre: 4,
    avantLePourquoi: 12,
    avantLeBouton: 20,
    avantLesLiens: 4,
    ecartDesLiens: 28,
    icone: 16,
    ecartIcone: 6,
  },
} as const;

/** The invitation to the daily proposals. */
export const PROPOSITIONS = { invitation: { rayon: 8, haut: 22, cotes: 18, bas: 20, ecart: 8 } } as const;

/** The little shelf drawn around the book of the day. */
export const ETAGERE_DU_JOUR = {
  base: 72, // the reference width of the face-out cover
  dos: [
    { teinte: '#C7A1A0', largeur: 20, hauteur: 1.04 },
    { teinte: '#8FA3B3', largeur: 24, hauteur: 1.11 },
    { teinte: '#4F6E64', largeur: 17, hauteur: 0.95 },
    'face',
    { teinte: '#B8735A', largeur: 22, hauteur: 1.07 },
    { teinte: '#556576', largeur: 18, hauteur: 0.98 },
    { teinte: '#C9A55A', largeur: 19, hauteur: 1.02, penche: true },
  ],
  entreLesDos: 3,
  autourDeLaFace: 4,
  debord: 8,
  rayonDuDos: 1.5,
  // Two bands on each spine, at 9 % and 87 % of its height.
  bande: {
    epaisseur: 1.3,
    haut: 0.09,
    bas: 0.87,
    couleur: selonLeMode('rgba(36,25,21,0.17)', 'rgba(0,0,0,0.28)'),
  },
  penche: { angle: 11, marge: 0.9 },
  face: { rayon: 2, ombre: '1.5px 2px 0px rgba(36, 25, 21, 0.14)' },
  planche: {
    hauteur: 7,
    fond: selonLeMode('#EADFCD', '#3A2E26'),
    filet: 1.5,
    couleurDuFilet: selonLeMode('#C9B79F', '#4A3B30'),
    chant: 4,
    couleurDuChant: selonLeMode('#D9C9B2', '#2A211B'),
    rayonDuChant: 2,
    ombre: '0px 4px 4px rgba(107, 74, 58, 0.16)',
  },
  // A cover drawn for a book without a picture.
  sansCouverture: {
    fond: '#A9B79A',
    encre: FIXES.encreSurUnLivre,
    initiale: 30,
    coinGauche: 9,
    coinBas: 7,
    opaciteDeLEncre: 0.8,
    haut: 10,
    cotes: 8,
    auteur: 7.5,
    opaciteDeLAuteur: 0.82,
    trait: 14,
    titre: 11,
    ligneDuTitre: 14,
  },
  tirete: 1.5,
  tailles: { accueil: 50, page: 78, story: 260, carre: 230 },
} as const;

/** The card of the thread on the home page. */
export const CARTE_DU_FIL = {
  cuivre: selonLeMode('#AA472C', COULEURS.action), // a shade darker, to stay readable on the card’s paper
  ecartDuPied: 6,
  margeDuPied: 10, // touch overflow of the card’s foot link
  rayon: 8,
  haut: 18,
  cotes: 16,
  bas: 16,
  rangs: 12,
  textes: 4,
  plume: 14, // the AI quill beside the traits
  avantLesTraits: 6,
  typo: {
    titre: { fontFamily: POLICES.titre500, fontSize: 21, lineHeight: 25 },
    auteur: {
      fontFamily: POLICES.titre500,
      fontSize: 12,
      lineHeight: 16,
      letterSpacing: 0.96,
      fontVariant: PETITES_CAPITALES,
    },
    traits: {
      fontFamily: POLICES.titre500,
      fontSize: 12,
      lineHeight: 18,
      letterSpacing: 0.6,
      fontVariant: PETITES_CAPITALES,
    },
  },
  page: {
    au_dessus: 22,
    au_dessous: 4,
    avantLesTextes: 18,
    titre: { fontFamily: POLICES.titre500, fontSize: 22, lineHeight: 27 },
  },
} as const;

/** The share images of the book of the day and of a vein. */
export const CARTES_DE_L_IA = {
  cuivre: COULEURS.action,
  largeur: 1080,
  story: {
    hauteur: 1920,
    haut: 250,
    cotes: 96,
    bas: 320,
    ecart: 56,
    rangs: 40,
    avantLeTitre: 16,
    entreLesTextes: 18,
  },
  carre: {
    hauteur: 1080,
    haut: 84,
    cotes: 84,
    bas: 72,
    ecart: 36,
    rangs: 24,
    avantLeTitre: 10,
    entreLesTextes: 8,
  },
  libelle: { story: 26, carre: 22, approche: 3 },
  // The card of the book of the day.
  fil: {
    story: {
      dOu: 36,
      titre: 84,
      titreLong: 64,
      auteur: 34,
      traits: 32,
      approcheDesTraits: 2,
      phrase: 38,
      plume: 34,
    },
    carre: { dOu: 28, titre: 60, titreLong: 48, auteur: 28, traits: 26, approcheDesTraits: 1.6 },
    lignesDuTitre: 3,
    titreLong: 40,
  },
  // The card of a vein.
  veine: {
    story: {
      entreLesBlocs: 48,
      modele: 100,
      apresLaCouverture: 32,
      entreLesLignesDuModele: 10,
      siTuAs: 34,
      titreDuModele: 56,
      filet: 1.5,
      sousLeModele: 40,
      entreLesLivres: 52,
      entreLesAuteurs: 64,
      entreLesLignes: 12,
      couverture: 180,
      avantLesTextes: 44,
      titre: 50,
      auteur: 30,
      phrase: 32,
      plume: 28,
      rond: 200,
      initiale: 84,
      nom: 52,
      vie: 30,
      pourCommencer: 32,
      lignesDuTitre: 3,
    },
    carre: {
      entreLesBlocs: 36,
      entreLesLignesDuModele: 8,
      siTuAs: 30,
      titreDuModele: 48,
      colonne: 260,
      couverture: 260,
      entreLesLignes: 16,
      titre: 34,
      auteur: 24,
      rond: 200,
      initiale: 84,
      nom: 34,
      lignesDuTitre: 2,
    },
  },
} as const;
