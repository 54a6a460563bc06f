import { COULEURS } from '../tokens/colours';
import { BOUTONS } from '../tokens/controls';
import { selonLeMode } from '../tokens/mode';
import { ROLES } from '../tokens/roles';
import { EN_TETE, MESURES } from '../tokens/spacing';
import { ACCUEIL } from './home';

/** The framed portrait of an author, and the line that names its source. */
export const PORTRAIT_D_AUTEUR = { largeur: 112, hauteur: 140, rayon: 4, zoneDuCredit: 32, avantLeNom: 8 } as const;

/** The page of a publisher’s collection. */
export const COLLECTION = { hautDuTitre: 12, ecartTitreType: 6, avantLaBibliotheque: 28 } as const;

const FILET_DE_NAISSANCE = selonLeMode('#D9C9B2', '#4A3A2E');

/** The home card of an author born on this day. */
export const NAISSANCE = {
  fond: COULEURS.fondAppui,
  appui: COULEURS.parchemin,
  filet: FILET_DE_NAISSANCE,
  cuivre: COULEURS.action,
  marge: 6,
  rayonInterieur: 4,
  interieur: { haut: 18, cotes: 16, bas: 16 },
  ecartBlocs: 14,
  ecartEnTete: 14,
  ecartTextes: 5,
  colonneDate: 52,
  ecartMois: 6,
  hautDeLExposant: 8,
  lignesDeLaPhrase: 3,
} as const;

/** The page of an author born on this day. */
export const PAGE_NAISSANCE = {
  marge: 20,
  haut: 12,
  bas: 32,
  sousLEtiquette: 18,
  colonneDate: 64,
  ecartEnTete: 16,
  ecartMois: 4,
  hautDeLExposant: 10,
  ecartTextes: 6,
  bande: 32,
  sousLeTitre: 12,
  ecartDeLaPresentation: 12,
  colonneAnnee: 44,
  ligneDistinction: 12,
  ecartDistinction: 2,
  sousLeLibelle: 8,
  hautDuLibelle: 16,
  couverture: 46,
  ecartLivre: 14,
  ligneLivre: 12,
  ecartTextesLivre: 2,
  plus: { cercle: 32, zone: 44, icone: 16 },
  pied: { haut: 32, ligne: 52, chevron: 18 },
} as const;

/** The same author as an image to share. */
export const CARTE_DE_NAISSANCE = {
  largeur: 1080,
  fond: COULEURS.fondAppui,
  filet: FILET_DE_NAISSANCE,
  epaisseur: 2,
  rayon: 12,
  cuivre: COULEURS.action,
  approche: 4,
  trait: { largeur: 80, hauteur: 2 },
  interlignePhrase: 1.4,
  largeurPhrase: 760,
  formats: {
    story: {
      hauteur: 1920,
      marge: 110,
      haut: 150,
      cotes: 90,
      bas: 70,
      ecart: 44,
      etiquette: 26,
      jour: 260,
      ligneDuJour: 310,
      exposant: 96,
      mois: 64,
      nom: 92,
      lieu: 36,
      phrase: 52,
      distinction: 36,
      avecPhrase: true,
    },
    carre: {
      hauteur: 1080,
      marge: 60,
      haut: 64,
      cotes: 70,
      bas: 44,
      ecart: 24,
      etiquette: 24,
      jour: 190,
      ligneDuJour: 226,
      exposant: 72,
      mois: 52,
      nom: 72,
      lieu: 32,
      phrase: 0,
      distinction: 32,
      avecPhrase: false,
    },
  },
} as const;

/** The quill that marks what the AI wrote. */
export const SIGNE_IA = {
  trait: 1.6,
  zone: EN_TETE.zoneTactile,
  ligne: { plume: 14, trait: 1.8, couleur: COULEURS.signeIA, ecart: 8 },
  bouton: { plume: 18, trait: 1.5, ecart: 10 },
  geste: ACCUEIL.boutons.plume,
  // Three dots breathe while the answer is awaited.
  attente: {
    points: [11, 15.5, 20],
    ligneDesPoints: 20.5,
    rayon: 1.2,
    opaciteBasse: 0.25,
    duree: 1200, // ms
    decalage: 200, // ms
    troisiemeReduit: 0.35,
  },
  bulle: {
    fond: COULEURS.fondCarte,
    filet: COULEURS.bordure,
    rayon: 8,
    marge: { haut: 10, cotes: 12 },
    ombre: '0px 8px 16px -12px rgba(36, 25, 21, 0.45)',
    plume: 14,
    ecart: 8,
    largeurMax: 260,
    bord: 8,
  },
} as const;

/** Finding a reading: the questions, the answers, the proposals. */
export const FICHE_DE_DEMANDE = {
  marge: 20,
  haut: 8,
  bas: 28,
  ecartEnTete: 6,
  ecartPage: 18,
  fiche: {
    fond: COULEURS.fondAppui,
    rayon: MESURES.rayonCarte,
    marge: 6,
    ombre: ACCUEIL.pile.ombre,
    cadre: { filet: COULEURS.filetPhotoCollee, rayon: 4, haut: 16, cotes: 14, bas: 18 },
    ecartQuestions: 18,
    sousLaQuestion: 10,
  },
  etiquette: {
    hauteur: 34,
    rayon: 17,
    cotes: 12,
    ecart: 8,
    fond: COULEURS.fondCarte,
    filet: COULEURS.filetPhotoCollee,
    allumee: COULEURS.textePrincipal,
    vignette: { largeur: 16, hauteur: 24, rayon: 2, gauche: 5, ecart: 7 },
  },
  champ: {
    fond: COULEURS.fondCarte,
    filet: COULEURS.filetPhotoCollee,
    rayon: 6,
    hauteur: 64,
    haut: 10,
    cotes: 12,
    invitation: COULEURS.texteInvite,
  },
  bouton: {
    hauteur: 48,
    rayon: 8,
    plume: 20,
    ecart: 10,
    fond: COULEURS.action,
    appui: BOUTONS.primaire.presse.fond,
  },
  // One question at a time.
  cartes: {
    progression: {
      haut: 10,
      hauteur: 3,
      rayon: 2,
      ecart: 4,
      faite: ROLES.marque,
      aFaire: COULEURS.bordure,
    },
    carte: { haut: 28, vertical: 22, cotes: 18, ecart: 16 },
    reponse: { hauteur: 44, rayon: 8, cotes: 12, ecart: 8 },
    sousLaCarte: 16,
    basDePage: 16,
    avantLeBouton: 16,
  },
  propositions: {
    ecart: 16,
    sousLeTitre: 6,
    ecartModifier: 8,
    fiche: {
      fond: COULEURS.fondNote,
      filet: COULEURS.filetNote,
      rayon: MESURES.rayonCarte,
      marge: 16,
      ecart: 12,
      ombre: ACCUEIL.pile.ombre,
      attente: 224, // height of a card still being written
    },
    couverture: { largeur: 60, rayon: 4 },
    ecartCouverture: 14,
    textes: { haut: 2, ecart: 4, droite: 30 },
    filet: COULEURS.filetPhotoCollee,
    lignesDeLaRaison: 2,
    gestes: { ecart: 18, icone: 16, ecartIcone: 6, zone: 44 },
    relances: { haut: 4 },
    pied: { plume: 14, couleur: COULEURS.filetPuce, ecart: 8 },
  },
  entree: {
    sousLesBoutons: 10,
    porte: { haut: 16, cotes: 16, bas: 14, ecart: 12 },
  },
} as const;

/** Why the AI can’t be asked now. */
export const PORTES_DE_L_IA = { raisonSousLeBouton: 6, ecartDuPoint: 6 } as const;

/** How the settings tell that the online backup lost its connection. */
export const CONNEXION_PERDUE_A_L_ECRAN = {
  barreDuNuage: { longueur: 1.3, epaisseur: 1.6 }, // the length is a share of the icon's size
  encart: { filet: 3, padding: 14, rayon: 8, haut: 16, ecart: 10, ecartDuTitre: 8 },
} as const;

/** The app before its first book. */
export const APPLICATION_VIDE = {
  ecart: 26,
  ecartTextes: 8,
  largeurTextes: 204,
  ecartBoutonLien: 16,
  passerAuDessusDuPied: 41,
  messageAuDessusDuPied: 24,
} as const;
