/** The share image of a finished book, or of one set aside. */
export const CARTE_DU_LIVRE_TERMINE = {
  formats: {
    story: {
      couverture: 420,
      ecartLivre: 48,
      ecartTextes: 24,
      titre: 104,
      auteur: 34,
      trait: { largeur: 560, hauteur: 4, haut: 14 },
      ligne: 38,
      etoile: 42,
      avis: { haut: 10, ecart: 12, libelle: 32, corps: 38, lignes: 5 },
      lignesDuTitre: 3,
    },
    carre: {
      couverture: 300,
      ecartLivre: 56,
      ecartTextes: 22,
      titre: 72,
      auteur: 28,
      trait: { largeur: null, hauteur: 4, haut: 6 }, // as wide as the texts
      ligne: 30,
      etoile: 34,
      avis: { haut: 6, ecart: 10, libelle: 26, corps: 30, lignes: 4 },
      lignesDuTitre: 3,
    },
  },
  rayon: 10,
  ecartEtoiles: 6,
  interligneDuTitre: 1.17,
  interligneDeLaLigne: 1.2,
  interligneDeLAvis: 1.5,
  traitEtoileVide: 1.2,
  signesDeLAvis: 180,
  misDeCote: {
    trait: { largeur: 120, hauteur: 4 },
    mot: { carre: 34, story: 44, interligne: 1.4 },
    signesDuMot: 140,
  },
} as const;

/** The share images of a trace, and the sheet that shows every share image. */
export const CARTES_DU_CARNET = {
  formats: {
    story: {
      citation: {
        guillemet: { corps: 260, ligne: 304, remontee: 33 },
        ecart: 48,
        hauteurDesMots: 680, // at most, beside a title of one line
        // The longer the quotation, the smaller it is set.
        paliers: [
          { signes: 130, corps: 78, interligne: 106 },
          { signes: 220, corps: 62, interligne: 84 },
          { signes: 280, corps: 50, interligne: 68 },
        ],
      },
      titre: 40,
      ligne: 30,
      ecartDuLivre: 10,
      note: { ecart: 30, ecartDuLivre: 8, corps: 50, pas: 80, g: 70, largeurG: 36, ecartG: 26, debordG: 20 },
      photo: { hauteur: 860, ecart: 40, dessous: 42 }, // free below a book of two lines
      souvenir: { citation: 48, autre: 40 },
    },
    carre: {
      citation: {
        guillemet: { corps: 200, ligne: 234, remontee: 26 },
        ecart: 34,
        hauteurDesMots: 400,
        paliers: [
          { signes: 110, corps: 62, interligne: 84 },
          { signes: 190, corps: 50, interligne: 68 },
          { signes: 280, corps: 40, interligne: 54 },
        ],
      },
      titre: 32,
      ligne: 24,
      ecartDuLivre: 10,
      note: { ecart: 30, ecartDuLivre: 8, corps: 40, pas: 64, g: 56, largeurG: 36, ecartG: 26, debordG: 20 },
      photo: { hauteur: 500, ecart: 30, dessous: 51 },
      souvenir: { citation: 40, autre: 40 },
    },
  },
  trait: { largeur: 80, epaisseur: 2 },
  voix: {
    story: { hauteur: 304, ecart: 48, hauteurDesMots: 750 },
    carre: { hauteur: 234, ecart: 34, hauteurDesMots: 450 },
    part: 0.6, // of the step between two bars
  },
  souvenir: { interligne: 1.3, remontee: 16 },
  reglure: { epaisseur: 2, decalage: 4 },
  approcheDuTitre: 0.06,
  interligne: 1.2,
  lignesDuLivre: 4, // of its title, and of its authors
  photo: { filet: 2, rayon: 8, picto: 120 },
  partage: {
    reserve: 390, // what the sheet needs besides the image
    hauteurMin: 240,
    hauteurMax: 460,
    partDuCarre: 0.74,
    formats: { haut: 8, ecart: 28, zone: 44, trait: { largeur: 18, hauteur: 2 }, ecartDuTrait: 4 },
    gestes: { haut: 16, ecart: 10, enregistrer: 48, icone: 20 },
    prise: 10,
    glissement: 40,
    sousLeMessage: 12,
    reglages: { ligne: 48 },
    carrousel: { ecart: 14, voisines: 0.5, partDesVoisines: 0.86, sousLeCarrousel: 12, pagination: 18 },
  },
} as const;

/** The text, as it will be shared. */
export const APERCU_DU_TEXTE = {
  largeur: 236,
  rayon: 8,
  padHaut: 16,
  padCotes: 16,
  padBas: 18,
  ecart: 10,
} as const;

/** The share image of an author. */
export const CARTE_DE_L_AUTEUR = {
  formats: {
    story: {
      ecart: 40,
      rond: 220,
      initiales: 84,
      nom: 92,
      ligne: 34,
      phrase: 38,
      largeurPhrase: 820,
      etagere: 200,
      compte: 30,
      centre: true,
    },
    carre: {
      ecart: 26,
      rond: 170,
      initiales: 64,
      nom: 72,
      ligne: 28,
      phrase: 30,
      largeurPhrase: 780,
      etagere: 150,
      compte: 24,
      centre: false,
    },
  },
  interligneNom: 1.08,
  interlignePhrase: 1.5,
  approcheInitiales: 0.04,
  ecartDos: 8,
  ecartEtagereCompte: 16,
  rayonDos: 6,
  largeursDos: [46, 34, 40, 38],
  hauteursDos: [1, 0.8, 0.92, 0.86], // shares of the shelf's height
} as const;
