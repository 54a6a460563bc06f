interface GrandPrix {
  nom: string;
  poids: number;
  /** What the label of an award must match. */
  motif: RegExp;
  /** Given in several arts: it says something of an author only when the person is one. */
  toutesDisciplines?: boolean;
}

export const GRANDS_PRIX: readonly GrandPrix[] = [
  { nom: 'Prix Nobel de littérature', poids: 100, motif: /nobel.*lit(?:t|er)/i },
  { nom: 'Prix Goncourt', poids: 60, motif: /^prix goncourt$/i },
  {
    nom: 'Prix Booker',
    poids: 60,
    motif: /^(?:prix booker|booker prize|man booker prize|prix international man booker|international booker prize)/i,
  },
  { nom: 'Prix Pulitzer', poids: 60, motif: /pulitzer.*(?:fiction|roman|théâtre|drama|poésie|poetry)/i },
  { nom: 'Prix Cervantes', poids: 60, motif: /cervantes/i },
  { nom: 'National Book Award', poids: 30, motif: /national book award/i, toutesDisciplines: true },
  { nom: 'Prix Renaudot', poids: 40, motif: /^prix renaudot$/i },
  { nom: 'Prix Femina', poids: 40, motif: /^prix femina$/i },
  { nom: 'Prix Médicis', poids: 40, motif: /^prix médicis$/i },
  { nom: 'Grand prix du roman de l’Académie française', poids: 40, motif: /grand prix du roman de l.académie/i },
  { nom: 'Prix Neustadt', poids: 40, motif: /neustadt/i },
  {
    nom: 'Prix Princesse des Asturies de littérature',
    poids: 40,
    motif: /(?:prince|princess).*asturi.*(?:lettres|lit(?:t|er))/i,
  },
  { nom: 'Prix Georg-Büchner', poids: 40, motif: /büchner/i },
  { nom: 'Prix Camões', poids: 40, motif: /cam[õo]es/i },
];

/** Occupations by their identifiers in the encyclopedia. */
export const METIERS = {
  ecrivain: 'Q36180',
  lettres: ['Q6625963', 'Q49757', 'Q214917', 'Q11774202', 'Q15949613'],
  /** Stage, screen and music. */
  scene: [
    'Q33999',
    'Q10800557',
    'Q10798782',
    'Q2405480',
    'Q2259451',
    'Q177220',
    'Q639669',
    'Q36834',
    'Q245068',
    'Q488205',
    'Q753110',
    'Q2526255',
    'Q947873',
  ],
} as const;

export const SEUILS = {
  /** Languages of the encyclopedia that tell of the person: fewer, and their prizes don't count. */
  languesPourUnPrix: 20,
  languesDeRenommee: 150,
  metiersPourLaRenommee: 2,
  /** What renown adds to the weight of the prizes. */
  poidsDeLaRenommee: 60,
} as const;

export const TABLES_DE_LA_RENOMMEE = { GRANDS_PRIX, METIERS, SEUILS };
