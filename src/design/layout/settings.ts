import { COULEURS } from '../tokens/colours';
import { selonLeMode } from '../tokens/mode';
import { ESPACES } from '../tokens/spacing';

/** The settings, their pages and sheets, and what other screens borrow from them. */
export const REGLAGES = {
  marge: 20, // side margin of the settings and of the pages that follow them
  hautDuTitre: 8, // above the title of a text page
  groupe: { haut: 28, bas: 10 }, // around a group title
  ecartSections: 28, // between sections, and under the last one
  ecartTitreSection: 6, // above the developer link at the foot
  hauteurRangee: 56,
  ecartDansLaRangee: ESPACES.moyen,
  ecartValeurChevron: 6,
  chevron: 18,
  hautDeLAide: 10, // above a help text or an alert
  heure: { ecart: 36, hautDesBoutons: 8, largeur: 96 }, // the hour between its two buttons, a quarter earlier and a quarter later
  largeurAnnuler: 84, // of "Annuler" under the hour
  feuille: { bas: 8 },
  rangeeEteinte: 0.4, // opacity
  aideDeLaRangee: { marge: 10, ecart: 2 },
  aPropos: { marge: 14, ecart: 12, cadre: 32, corpsDuG: 22 },
  ecartAvantLePied: 24,
  apercuDeLExport: { hauteur: 176, marge: 12, rayon: 8, airAvant: 8 },
  // A reading-reminder block and the goal chips.
  rappel: {
    bloc: 16, // vertical inner margin of a reminder block, and space above the chips
    heure: 32, // font size of the large time; its line height is the size × 1.17, rounded to a whole number
    sousLHeure: 3,
    filetDeLHeure: 1,
    zone: 44, // touch zone of the time, of the remove link and of each day
    ecartDesJours: 12,
    jours: 14, // font size of the days in words
    avantLesPastilles: 8, // space above the day circles, less half of zone − rond
    rond: 36,
    lettre: 13,
    lettreAuPlus: 1.6,
    phrase: 13, // line height × 1.4
    ajouter: 14, // the add-a-reminder line: text size and icon size
    retirer: 13,
    pastille: {
      hauteur: 36,
      rayon: 18,
      corps: 14,
      cotes: 14,
      ecart: 8,
    },
    sousLesPastilles: 14,
    dureeLibre: 22, // font size of the free duration between the two steppers; line height × 1.17
    avantLAide: 12,
    filet: COULEURS.pasEncoreLus,
    lettreSurEncre: selonLeMode('#FFFBF3', '#1B1410'),
  },
  seance: {
    avantLaPhrase: 30,
    sousLeFilet: 16,
    phrase: 14, // line height × 1.55
  },
  // The card "Où sont tes livres" and the data page.
  donnees: {
    carte: { haut: 16, cote: 12, ecart: 14, rayon: 8 },
    titreDeLaCarte: 17, // line height × 1.25
    rond: 46, // each place is a circle; the joining rule runs at half its height
    icone: 22,
    traitIcone: 1.5,
    ecartDuRond: 7,
    largeurDeLEtat: 96, // maximum width of the state lines under a circle
    plein: { fond: COULEURS.fondAppui, filet: COULEURS.filetNote }, // a filled circle, also a done step of the guide
    ligne: { hauteur: 56, marge: 9, ecart: 10, colonne: 30, icone: 20 }, // a data row with its icon column
    bas: { avant: 22, sousLeFilet: 16, ecart: 18, sousVider: 3 },
  },
  // The numbered steps of the change-of-phone guide.
  guide: {
    rond: 28,
    ecart: 14,
    entre: 22,
    titre: 16, // line height × 1.3
    phrase: 13.5, // line height × 1.45
    chiffre: 13,
    avantLaNote: 24,
    sousLeFilet: 16,
  },
  // The profile card at the head of the settings.
  profil: {
    haut: 20,
    padding: 14,
    ecart: 14,
    rond: 56, // also the default size of every profile circle
    etat: { sousLeNom: 3, icone: 15, trait: 1.6, hautDuNuage: 2, ecart: 6 }, // the online-state line with its cloud icon, crossed out when the connection is lost
  },
  // The card shown while the app is used without an account.
  versionDecouverte: {
    carte: { gauche: 16, hauteur: 76 },
    sousSonTitre: 0,
    sousLeTitre: 8,
    lignes: { haut: 8, ecart: 6, colonne: 8, ecartDuPoint: 10 },
    avantLesBoutons: 16,
    sousLaCarte: 10,
  },
  // Head of the profile page and of the emblem sheet.
  tete: {
    rond: 72,
    padHaut: 6,
    padBas: 16,
    ecart: 4,
    sousLeRond: 10,
    largeurDeLaPhrase: 250, // maximum width of the emblem’s sentence
    modifier: 44, // minimum height of the name and edit links
    feuille: { ecart: 14, autour: 18 },
    avantDeFermer: 400, // ms
    aideDeLEncart: 10,
    sousLesInterrupteurs: 14,
  },
  initialeSurSaLigne: {
    corps: 34,
    ascendante: 1.177,
    ligneDeBase: 37.5,
    gauche: 16,
    haut: 39,
    largeur: 60,
    epaisseur: 1,
  },
  embleme: {
    partDuRond: 0.54,
    trait: { contour: 1.15, details: 0.75, cuivre: 1 }, // line widths of the emblem drawing: outline, details, copper accents
    // The emblem sheet.
    feuille: {
      papier: 3,
      anneau: 1.5,
      ecartDuNom: 7,
      entreLesRangs: 16,
      avantLaGrille: 4,
      avantLesPhotos: 20,
      avantLaNote: 10,
    },
  },
  accords: {
    sousLeTitre: 10,
    avantLaPremiere: 22,
  },
  // The about page.
  pageAPropos: {
    cadre: 56,
    rayon: 10,
    g: 38,
    haut: 20,
    ecart: 6,
    avantLesLignes: 28,
  },
} as const;

/** The choice of what the widget shows. */
export const SUR_TON_TELEPHONE = {
  radio: { taille: 20, trait: 1.5, point: 10 }, // a radio circle and its inner dot; also the minimum width of a row’s number
} as const;
