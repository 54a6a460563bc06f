export const ESPACES = {
  minuscule: 2,
  tresPetit: 4,
  petit: 8,
  moyen: 12,
  grand: 16,
  tresGrand: 24,
  enorme: 32,
  maximum: 40,
} as const;

export const MESURES = {
  margeExterieure: 24,
  ecartHorizontal: 14,
  ecartVertical: 16,
  /** Height of a cover for a width of 1. */
  ratioCouverture: 1.5,
  coinsCouverture: 4,
  /** Width of every hairline. */
  filet: 1,
  rayonPastille: 6,
  rayonCarte: 8,
  rayonBoutonEtMenu: 8,
} as const;

/** The two lines of a book in a list. */
export const MESURES_LISTE = { ligneTitreListe: 17, hauteurAuteur: 13 } as const;

const BARRE_ETAT = 59;
const MARGE_HAUTE = 8;
const ZONE_OUTIL = 44;

/** The top of a page. */
export const EN_TETE = {
  /** Every page reserves this much for the status bar; the page frame then corrects it by the phone's real inset. */
  barreEtat: BARRE_ETAT,
  airSousLaBarre: 12,
  margeHaute: MARGE_HAUTE,
  hautDuLienRetour: BARRE_ETAT + MARGE_HAUTE,
  zoneOutil: ZONE_OUTIL,
  /** Top bar of a record page. */
  hauteur: BARRE_ETAT + MARGE_HAUTE + ZONE_OUTIL,
  /** Smallest touch target of a text link or a small icon. */
  zoneTactile: 44,
  hauteurLigneTitrePage: 30,
  hauteurCompteur: 16,
  /** What a page keeps free above the place that it scrolls to. */
  seuilBasculeTitre: 48,
  hauteurPuce: 38,
  rayonPuce: MESURES.rayonBoutonEtMenu,
  paddingPuce: 6,
} as const;
