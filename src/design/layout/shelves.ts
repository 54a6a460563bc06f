/*
 * Gathers the sizes, colours and timings used to draw shelves, from a single spine to the share
 * images, into one constant tree. Token values and the two wood tables feed that tree, and
 * `selonLeMode` takes the light value first and the dark value second. Its calls sit inside the
 * object literal, so they run once, when the module is first loaded. `as const` narrows the types
 * but freezes nothing at run time. Linked numbers are written out instead of computed:
 * `largeurUtile` is 888 because 1080 − 2 × 96 = 888, and 912 because 1080 − 2 × 84 = 912, so
 * change `cotes` and `largeurUtile` together.
 */
import { FIXES } from '../tokens/colours';
import { selonLeMode } from '../tokens/mode';
import { EN_TETE, MESURES } from '../tokens/spacing';

/**
 * Exactly three colours, fixed in number and order, so a list with a shade too few or too many
 * fails to compile. In a wood they run from top to front edge; in the `rustique` bracket the first
 * and last are equal ('#2B2622', '#4A433D', '#2B2622'), so there they read edge, middle, edge.
 * That bracket names this type explicitly in `selonLeMode<TroisTons>` because the outer `as const`
 * does not reach into call arguments, and the arrays could otherwise widen to lists of any length.
 */
type TroisTons = readonly [string, string, string];

/** A wood: its plank, the ink of a name written on it, and its shades from the top to the front edge. */
type Bois = { readonly fond: string; readonly nom: string; readonly rustique: TroisTons };
/**
 * The closed set of wood keys. Both tables below are a `Record` over it, so a new name does not
 * compile until it has a light and a dark entry. `ETAGERE.nuanciers` uses the same five keys but
 * is not typed by this union, so a palette for a new wood has to be added there by hand. The same
 * words also name things that are not woods: 'ardoise' is a tint in its own palette, and in the
 * `dos` lists it stands beside 'olive' and 'prune', which are not keys here.
 */
type NomDuBois = 'clair' | 'bistre' | 'chene' | 'noyer' | 'ardoise';

/**
 * The light-mode woods, used twice in `ETAGERE`: as `boisDeReference`, which stays the same
 * whatever the mode, and as the first argument behind `bois`. An edit here therefore shows in both
 * places. The middle shade of `rustique` repeats `fond` for four woods, for example '#B08F66' in
 * `chene`, but not for `bistre`, whose plank is '#6B4A3A' and middle shade '#7A4E2C'; neither
 * value can be derived from the other. The ink follows the plank: `clair` and `chene` take
 * `encreDuBois`, while the darker `bistre`, `noyer` and `ardoise` take `papierDuBois`.
 */
const BOIS_DE_REFERENCE: Record<NomDuBois, Bois> = {
  clair: {
    fond: FIXES.boisClair,
    nom: FIXES.encreDuBois,
    rustique: [FIXES.hautDuBoisClair, FIXES.boisClair, FIXES.chantDuBoisClair],
  },
  bistre: { fond: '#6B4A3A', nom: FIXES.papierDuBois, rustique: ['#9A6B43', '#7A4E2C', '#5E3A1F'] },
  chene: { fond: '#B08F66', nom: FIXES.encreDuBois, rustique: ['#CDAE84', '#B08F66', '#8E6F4B'] },
  noyer: { fond: '#4A3226', nom: FIXES.papierDuBois, rustique: ['#6E4C38', '#4A3226', '#33221A'] },
  ardoise: { fond: '#3F4F63', nom: FIXES.papierDuBois, rustique: ['#5A6B80', '#3F4F63', '#2C3747'] },
};

/**
 * The same five woods for the dark look, reached only through `ETAGERE.bois`. Planks are deeper
 * than their references, `chene` going from '#B08F66' to '#6E5A42', so the one pale ink '#F0E6DA'
 * serves all five, including the two that take `encreDuBois` in the light table. Plank and ink
 * must therefore be read from the same table: joining `fond` from `bois` with `nom` from
 * `boisDeReference` would put the ink meant for a light `chene` on its dark plank. As above,
 * `bistre` alone has a middle shade that differs from its `fond`.
 */
const BOIS_DANS_LE_NOIR: Record<NomDuBois, Bois> = {
  clair: { fond: '#5A4C3E', nom: '#F0E6DA', rustique: ['#6B5C4C', '#5A4C3E', '#463B30'] },
  bistre: { fond: '#4A3A2E', nom: '#F0E6DA', rustique: ['#6E4D33', '#563A24', '#3E2918'] },
  chene: { fond: '#6E5A42', nom: '#F0E6DA', rustique: ['#8A7255', '#6E5A42', '#54432F'] },
  noyer: { fond: '#3A281E', nom: '#F0E6DA', rustique: ['#54392A', '#3A281E', '#281B14'] },
  ardoise: { fond: '#344151', nom: '#F0E6DA', rustique: ['#465569', '#344151', '#252F3B'] },
};

/**
 * Eight tints shared by `clair` and `chene`: both keys of `nuanciers` point to this very array, so
 * an edit changes the two palettes at once, in light and dark alike. It needs its own `as const`,
 * since the one closing `ETAGERE` does not reach through a reference and the names and codes would
 * widen to `string`. A tint name is unique only within its palette: 'bordeaux' is '#6B2E34' under
 * `bistre` but '#5C2230' under `noyer`, so look a name up together with its wood.
 * `ETAGERE_DU_JOUR` writes several of these codes as its own literals and does not follow a change
 * made here.
 */
const TEINTES_DU_BOIS_BLOND = [
  { nom: 'sauge', couleur: '#A9B79A' },
  { nom: 'bleu gris', couleur: '#556576' },
  { nom: 'terre cuite', couleur: '#B8735A' },
  { nom: 'sable', couleur: '#D9C6A5' },
  { nom: 'vieux rose', couleur: '#C7A1A0' },
  { nom: 'vert d’eau', couleur: '#4F6E64' },
  { nom: 'moutarde', couleur: '#C9A55A' },
  { nom: 'brume', couleur: '#8FA3B3' },
] as const;

/** The drawn shelves, everywhere they stand. */
export const ETAGERE = {
  // A spine.
  tranche: {
    padV: 13,
    padH: 4,
    rayon: 1.5,
    base: 128,
    pas: 10, // added for each step of height
    fMax: 6, // largest height factor
    colonnesMax: 3, // most lines of title across a spine
    ligne: 12,
    ecart: 10,
    nerf: { epaisseur: 1, distance: 7, opacite: 0.55, opaciteEncre: 0.4 },
    opaciteAuteur: 0.92, // the least that can be read on olive
    trait: 3,
    opaciteMisDeCote: 0.38,
  },
  // A face-out book.
  face: {
    rayon: 2,
    ecart: 6,
    liste: 84, // width in a list
    ouverte: 96, // width on an open shelf
    miniature: 26,
    filetMiniature: 8,
    ecartMiniature: 2,
  },
  // A plank.
  planche: {
    hauteurMin: 30,
    padHaut: 7,
    padCote: 24,
    padBas: 5,
    filetHaut: 1,
    filetBas: 3,
    pied: { largeur: 2, hauteur: 9, distance: 54 },
    encre: selonLeMode('#241915', '#120D0A'),
    piedsDuBois: selonLeMode(false, true), // in the dark look the feet take the wood colour
  },
  // Covers in a showcase.
  vitrine: {
    largeur: 62,
    ecart: 14,
    intermediaire: 12, // height of the thin plank between rows
    entreLesRangs: 18,
  },
  // A row that scrolls sideways.
  rangee: {
    padCote: 24,
    ecart: 2, // between spines
    fondu: 56, // width of the fade drawn at an overflowing edge
    finDeRangee: 44, // space kept at the row’s end
  },
  soulevee: { rayon: 8, contour: 1 }, // a line lifted while dragged
  boisDeReference: BOIS_DE_REFERENCE,
  bois: selonLeMode(BOIS_DE_REFERENCE, BOIS_DANS_LE_NOIR),
  nuanciers: {
    clair: TEINTES_DU_BOIS_BLOND,
    bistre: [
      { nom: 'olive', couleur: '#5E6236' },
      { nom: 'mousse', couleur: '#46523A' },
      { nom: 'rouille', couleur: '#8A4A2B' },
      { nom: 'tabac', couleur: '#6E4E33' },
      { nom: 'bordeaux', couleur: '#6B2E34' },
      { nom: 'crème', couleur: '#E6D3B0' },
      { nom: 'caramel', couleur: '#B98247' },
      { nom: 'ocre', couleur: '#C4904A' },
    ],
    chene: TEINTES_DU_BOIS_BLOND,
    noyer: [
      { nom: 'bouteille', couleur: '#24443A' },
      { nom: 'nuit', couleur: '#233047' },
      { nom: 'bordeaux', couleur: '#5C2230' },
      { nom: 'cognac', couleur: '#7A4524' },
      { nom: 'prune', couleur: '#4A2E45' },
      { nom: 'pétrole', couleur: '#1F4A52' },
      { nom: 'or bruni', couleur: '#B08A45' },
      { nom: 'ivoire', couleur: '#DCCDB0' },
    ],
    ardoise: [
      { nom: 'vert-de-gris', couleur: '#6F8F86' },
      { nom: 'ardoise', couleur: '#3F5268' },
      { nom: 'lavande', couleur: '#9C98AE' },
      { nom: 'anthracite', couleur: '#33373D' },
      { nom: 'acier', couleur: '#4F6D85' },
      { nom: 'pétrole', couleur: '#3E6670' },
      { nom: 'perle', couleur: '#C3C8CB' },
      { nom: 'glacier', couleur: '#B7C9D3' },
    ],
  },
  nuancier: { hauteur: 30, ecart: 3, rayon: 1.5, avantLaPhrase: -4 }, // the strip of tints under the choice of a wood
  rustique: {
    veinage: {
      pas: 63,
      sombre: { x: 22, largeur: 1, couleur: '#000000', opacite: 0.06 },
      clair: { x: 61, largeur: 2, couleur: '#FFFFFF', opacite: 0.05 },
    },
    milieuDuBois: 0.45,
    ombreDeLaPlanche: selonLeMode('0px 10px 14px -6px rgba(40, 24, 10, 0.55)', '0px 10px 14px -6px rgba(0, 0, 0, 0.7)'),
    liseret: selonLeMode('rgba(255, 220, 170, 0.35)', 'rgba(255, 220, 170, 0.18)'),
    ombreDuNom: {
      couleur: 'rgba(0, 0, 0, 0.4)',
      surLEncre: selonLeMode('rgba(255, 240, 215, 0.35)', 'rgba(0, 0, 0, 0.4)'),
      rayon: 1,
    },
    dos: [
      [0, 'rgba(0, 0, 0, 0.28)'],
      [0.28, 'rgba(255, 255, 255, 0.10)'],
      [0.55, 'rgba(255, 255, 255, 0.04)'],
      [1, 'rgba(0, 0, 0, 0.30)'],
    ],
    ombreDuDos: '2px 0px 3px rgba(0, 0, 0, 0.25)',
    refletDuDos: 'rgba(255, 255, 255, 0.18)',
    filet: { epaisseur: 2, opacite: 0.8, couleurs: ['#8C7340', '#D9C08A', '#8C7340'] },
    ombreDeFace: selonLeMode('2px 2px 4px rgba(40, 24, 10, 0.3)', '2px 2px 5px rgba(0, 0, 0, 0.5)'),
    titreDore: '#E9D7A6',
    // The bracket under the plank.
    equerre: {
      largeur: 10,
      hauteur: 26,
      rayon: 3,
      couleurs: selonLeMode<TroisTons>(['#2B2622', '#4A433D', '#2B2622'], ['#3A342F', '#625A53', '#3A342F']),
    },
  },
  realiste: {
    milieuDuBois: 0.55,
    reflet: { hauteur: 2, couleur: 'rgba(255, 255, 255, 0.28)' },
    ombreDeLaPlanche: '0px 16px 16px -10px rgba(36, 25, 21, 0.5), 0px 2px 2px rgba(36, 25, 21, 0.2)',
    planche: { padHaut: 11, padBas: 10 },
    poche: { creme: '#EDE3CC', blanc: '#F6F2EA', bandeau: 20 },
    lumiere: [
      [0, 'rgba(0, 0, 0, 0.10)'],
      [0.25, 'rgba(255, 255, 255, 0.35)'],
      [0.6, 'rgba(0, 0, 0, 0)'],
      [1, 'rgba(0, 0, 0, 0.12)'],
    ],
    relie: [
      [0, 'rgba(0, 0, 0, 0.34)'],
      [0.22, 'rgba(255, 255, 255, 0.14)'],
      [0.52, 'rgba(255, 255, 255, 0.03)'],
      [1, 'rgba(0, 0, 0, 0.36)'],
    ],
    nerfDuRelie: 0.42,
    nerfDuPoche: 1,
    rayonDuRelie: 2,
    ombreDuDos: '3px 0px 6px rgba(36, 25, 21, 0.24)',
    face: [
      [0, 'rgba(0, 0, 0, 0.28)'],
      [0.05, 'rgba(255, 255, 255, 0.08)'],
      [0.1, 'rgba(0, 0, 0, 0)'],
    ],
    ombreDeFace: '3px 3px 7px rgba(36, 25, 21, 0.32)',
    penche: '-7deg',
    // The bookend.
    serreLivre: {
      largeur: 4,
      hauteur: 78,
      ecart: 3,
      rayon: 1,
      couleurs: ['#2B2622', '#6A625A', '#2B2622'],
      ombre: '-2px 0px 4px rgba(36, 25, 21, 0.3)',
    },
    equerre: {
      largeur: 5,
      hauteur: 20,
      distance: 46,
      rayon: 2,
      couleurs: ['#5A534C', '#8A837B', '#5A534C'],
    },
  },
  univers: {
    ligne: 64,
    padV: 8,
    padH: 12,
    ecart: 14,
    ecartDetail: 4,
    coche: 20,
    avantLePied: 14,
    miniature: {
      largeur: 72,
      hauteur: 48,
      rayon: 4,
      pad: 4,
      padDos: 5,
      ecartDos: 1,
      planche: 7,
      pieds: 6,
      pied: 2,
      distanceDesPieds: 12,
      bois: 'bistre',
      dos: [
        [8, 30, 'olive'],
        [9, 34, 'ardoise'],
        [7, 28, 'brique'],
        [9, 32, 'bistre'],
        [8, 30, 'prune'],
        [8, 33, 'sapin'],
      ],
      realiste: [
        [8, 30, '#EDE3CC'],
        [9, 34, 'ardoise'],
        [7, 28, '#F6F2EA'],
        [9, 32, '#EDE3CC'],
        [8, 30, 'prune'],
        [8, 33, '#F6F2EA'],
      ],
    },
  },
  choix: {
    affichage: 84,
    rayon: 8,
    ecart: 8,
    padHaut: 12,
    padCote: 6,
    padBas: 10,
    ecartDessin: 9,
    rond: 44,
    anneau: 2,
    airDuRond: 3,
    largeurDuBois: 66,
    ecartDuBois: 6,
    avantLeBloc: 16,
    sousLeTitre: 10,
    toutes: 44,
    fond: selonLeMode('#F2E3D8', '#48251B'),
    texte: selonLeMode('#A34329', '#CA9582'),
    dessin: {
      hauteur: 22,
      rayon: 1,
      planche: { largeur: 52, hauteur: 3 },
      etagere: {
        face: [14, 21, 'olive'],
        ecartFace: 2,
        ecart: 1,
        dos: [
          [5, 18, 'brique'],
          [5, 20, 'ardoise'],
          [4, 16, 'bistre'],
          [5, 19, 'prune'],
          [4, 17, 'sapin'],
        ],
      },
      vitrine: {
        ecart: 4,
        couvertures: [
          [12, 18, 'olive'],
          [12, 18, 'ocreBrun'],
          [12, 18, 'ardoise'],
        ],
      },
      tranches: {
        dos: [
          [4, 18, 'olive'],
          [5, 20, 'brique'],
          [4, 16, 'ardoise'],
          [5, 19, 'bistre'],
          [4, 17, 'prune'],
          [5, 20, 'sapin'],
          [4, 18, 'ocreBrun'],
          [4, 16, 'taupe'],
        ],
      },
    },
  },
  // The shelves tab.
  liste: {
    padHaut: EN_TETE.margeHaute,
    padCote: MESURES.margeExterieure,
    padBas: 0,
    ecart: 46, // between shelves
    haut: 34,
    bas: 40,
    icone: 22,
    zone: 44,
    loupe: 24,
  },
  // Search among shelves.
  recherche: {
    hauteur: 44,
    ecart: 10,
    ligne: 64,
    ecartDansLaLigne: 14,
    padLigne: 10,
    avantLeGroupe: 22,
    sousLeGroupe: 6,
    rayonDuSurlignage: 2,
    loupe: 20,
    croix: 18,
  },
  vide: { padCote: 36 },
  // An open shelf.
  ouverte: {
    avantLEnTete: 26,
    dessousHaut: 22,
    cote: 24,
    ecartDessous: 12,
    avantLOrdre: 34,
    bas: 32,
    avantLeLivreTrouve: 120,
  },
  // A book line when ordering.
  ligne: {
    hauteur: 64,
    colonne: 26,
    ecart: 14,
    poignee: 20,
    zone: 44,
    miniTranche: 40,
    partDeLaTranche: 0.45,
    miniTrancheMin: 5,
  },
  ranger: { barre: 52, cote: 20, ligne: 72, bande: 6, ecartBande: 8 },
  retirer: { largeur: 88, icone: 20, ecart: 4, seuil: 12, pente: 1.5 },
  // Shelves on a book page and the put-on-a-shelf sheet.
  surLaFiche: {
    ecartPlus: 8,
    nouvelle: 48,
    ligneAChoisir: 60,
    listeAuPlus: 360,
    avantLePied: 12,
    chevron: 18,
    plus: 18,
  },
  // The shelf sheet.
  feuille: {
    ecartDuBloc: 8,
    entreLesBlocs: 16,
    champ: 48,
    rayon: 8,
    contour: 1,
    padChamp: 12,
    description: 110, // minimum height of the description field
    ecartDuPied: 12,
    partAnnuler: 1,
    partAction: 1.6,
  },
  // The book chooser.
  choisir: {
    padHaut: 14,
    padCote: 24,
    ecartDuHaut: 6,
    recherche: 44,
    loupe: 20,
    ecartRecherche: 10,
    pied: { haut: 12, cote: 20, bas: 30, ecart: 12, ecartBoutons: 12 },
    rayonRetenue: 8,
    coche: 20,
    avantLaPuce: 8,
    puce: { padV: 2, padH: 7 },
    rien: { haut: 28, cote: 4 },
    sansLivre: { ecart: 22 },
  },
  // Long-press preview of a book.
  apercu: {
    delai: 420, // ms
    souleve: 12,
    transition: 140, // ms
    ombreDuLivre: { decalage: 10, rayon: 7, opacite: 0.55 },
    voile: selonLeMode('rgba(36, 25, 21, 0.26)', 'rgba(0, 0, 0, 0.40)'),
    bordDeDefilement: 34,
    pasDeDefilement: 7,
    carte: {
      bord: selonLeMode('#D9C9B2', '#4A3A2E'),
      rayon: 12,
      marge: 14, // from the sides of the screen
      pad: 14,
      ecart: 12,
      hauteur: 215,
      ecartDeLEtagere: 10,
      ombre: { decalage: 14, rayon: 16, opacite: 0.35 },
      pointe: 14,
      bornePointe: 14,
      couverture: { largeur: 56, hauteur: 84, rayon: 2 },
      colonnePartager: 38,
      etoile: 15,
      ecartDesLignes: 4,
      resume: { avant: 10, lignes: 3 }, // the book’s summary, at most
      partager: { icone: 22, zone: 44, fondu: 160 }, // the share button, which fades in over 160 ms once the card is laid down
    },
  },
  // The share image of one shelf.
  partage: {
    largeur: 1080,
    story: {
      hauteur: 1920,
      haut: 250,
      cotes: 96,
      bas: 320,
      ecart: 56,
      largeurUtile: 888,
      echelle: 3,
      nom: { max: 104, min: 56, maxRangees: 84, lignes: 3 },
      description: { avant: 28, corps: 38 },
    },
    carre: {
      hauteur: 1080,
      haut: 84,
      cotes: 84,
      bas: 72,
      ecart: 40,
      largeurUtile: 912,
      echelle: 2.1,
      nom: { max: 72, min: 40, maxRangees: 60, lignes: 2 },
      description: { avant: 20, corps: 30 },
    },
    libelle: { corps: 22, approche: 3, interligne: 1.2 },
    interligneNom: 1.17,
    interligneDescription: 1.5,
    lignesDeDescription: 3,
    echelleMin: 1.1,
    pasDEchelle: 0.05,
    pasDuNom: 2,
    face: { largeur: 96, hauteur: 144, ecart: 6 },
    couverture: { largeur: 62, hauteur: 93, ecart: 14 },
    ecartDesDos: 2,
    planche: {
      hauteur: 30,
      air: 24,
      bordHaut: { min: 2, parEchelle: 1 },
      bordBas: { min: 4, parEchelle: 3 },
      fine: { hauteur: 12, bordBas: { min: 2, parEchelle: 2 } },
    },
    autres: { corps: 15, min: 30, ecart: 14 },
    retires: 4,
    // A cover drawn for a book without a picture, in shares of its width.
    couvertureDessinee: {
      rayon: 0.02,
      padV: 0.128,
      padH: 0.112,
      ecart: 0.08,
      auteur: 0.112,
      interligne: 1.2,
      filet: { largeur: 0.192, epaisseur: 0.016 },
      titre: 0.152,
      ligne: 0.192,
      lignes: 5,
    },
    chasse: 0.56,
    chasseDesCapitales: 0.7,
    hauteurDuPied: 73,
    fonds: {
      papier: {
        fond: '#F7F1E6',
        libelle: '#6E6055',
        titre: '#241915',
        description: '#51443B',
        compte: '#6E6055',
        filet: '#E2D7C6',
        cuivre: '#B04A2E',
        marque: '#6B4A3A',
        bordDePlanche: '#241915',
      },
      nuit: {
        fond: '#1B1410',
        libelle: '#9A8B7E',
        titre: '#F0E6DA',
        description: '#D8CBBB',
        compte: '#9A8B7E',
        filet: '#35291F',
        cuivre: '#D2724F',
        marque: '#9A8B7E',
        bordDePlanche: '#0B0806',
      },
    },
  },
  // The share image of all shelves.
  partageDesEtageres: {
    titre: { story: 84, carre: 64 },
    colonne: 72,
    ecartColonnes: 24,
    numero: { corps: 24, approche: 0.14 },
    nom: { corps: 54, lignes: 2 },
    interligneNom: 1.17,
    compte: 26,
    description: { avant: 12, corps: 32, interligne: 1.45, lignes: 2 },
    pad: 30,
    filet: 1.5,
    facteurs: { de: 1, a: 0.5, pas: 0.05 },
    baseDuCarre: 0.8,
    autres: { corps: 34, interligne: 1.3 },
    chasseDuCompte: 0.5,
  },
} as const;
