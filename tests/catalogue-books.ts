export interface Auteur {
  prenom: string;
  nom: string;
  /** As the BnF writes them: "1950-2011", "1961-....". */
  dates: string;
  numero: string;
  isni?: string;
  /** The name in its own script. */
  origine?: { prenom: string; nom: string };
  /** As the book itself writes it, where the BnF files the author under another form. */
  imprime?: string;
  /** As Open Library writes it, where that is in another script, and what else it knows the author by. */
  chezOpenLibrary?: string;
  alias?: string[];
}

export interface Edition {
  /** Empty for a book older than ISBNs. */
  isbn: string;
  editeur: string;
  annee: number;
  pages: number;
  /** French when left out; as catalogues write it. */
  langue?: string;
  /** The work's when left out. */
  titre?: string;
  /** The BnF tells of most novels that they are one. */
  sousTitres?: readonly string[];
  translitteration?: string;
  collection?: string;
  /** An album has a title of its own, and its place in a series. */
  serie?: [nom: string, numero: string];
  /** The number and the name of a volume, then those of its part. */
  tome?: readonly string[];
  /** "Nouvelle éd.": a search at the BnF finds it in the title, in place of the slash before the names. */
  mention?: string;
  /** The length of the book, where the BnF words it in another way. */
  etendue?: string;
  /** The BnF also has the shops' record of this code, before or after the book's own. */
  codeCommercial?: 'avant' | 'apres';
  /** A number that isn't its own, by which the BnF's search finds it all the same. */
  aussiSous?: string;
  /** Open Library has no picture of it. */
  sansCouverture?: boolean;
  traducteur?: Auteur;
  illustrateur?: Auteur;
  /** Who wrote the afterword. */
  postfacier?: Auteur;
  /** The BnF's code of what the authors did, "070" when left out. New books have none yet. */
  roleDesAuteurs?: string;
  /** The only catalogue that has it. */
  connueDe?: 'openLibrary' | 'bnf';
  /** What is no book to add: a reading on a disc, a film, the notes of its music. */
  autreQuUnLivre?: 'disque' | 'film' | 'partition';
}

export interface Oeuvre {
  titre: string;
  auteurs: Auteur[];
  annee: number;
  resume?: string;
  editions: Edition[];
}

const ANA_SOL: Auteur = { prenom: 'Ana', nom: 'Sol', dates: '1950-2011', numero: '11925001', isni: '0000000121251001' };
const LUC_DUBOIS: Auteur = { prenom: 'Luc', nom: 'Dubois', dates: '1961-....', numero: '11925002' };
const JEANNE_DUPONT: Auteur = { prenom: 'Jeanne', nom: 'Dupont', dates: '1968-....', numero: '11925003' };
const PAUL_MARTIN: Auteur = { prenom: 'Paul', nom: 'Martin', dates: '1955-....', numero: '11925004' };
const CLAIRE_MOREL: Auteur = { prenom: 'Claire', nom: 'Morel', dates: '1984-....', numero: '11925005' };
const MARIE_ANNE_LEFORT: Auteur = { prenom: 'Marie-Anne', nom: 'Lefort', dates: '1940-2019', numero: '11925006' };
const HOMERINE: Auteur = { prenom: '', nom: 'Homérine', dates: '', numero: '11925007' };
const ELLEN_MARSH: Auteur = { prenom: 'Ellen', nom: 'Marsh', dates: '1972-....', numero: '11925008' };
const GRETA_HOLM: Auteur = { prenom: 'Greta', nom: 'Holm', dates: '1949-....', numero: '11925009' };
const MARCO_RIVA: Auteur = { prenom: 'Marco', nom: 'Riva', dates: '1938-2002', numero: '11925010' };
const HELENE_GARNIER: Auteur = { prenom: 'Hélène', nom: 'Garnier', dates: '1959-....', numero: '11925013' };
const MARC_OLIVIER: Auteur = { prenom: 'Marc', nom: 'Olivier', dates: '1947-....', numero: '11925014' };
const IVAN_SEVEROV: Auteur = {
  prenom: 'Ivan',
  nom: 'Severov',
  dates: '1921-1994',
  numero: '11925011',
  origine: { prenom: 'Иван', nom: 'Северов' },
};
const HARUKO_MINAMI: Auteur = { prenom: '春子', nom: '南', dates: '1944-....', numero: '11925012' };

/** A valid ISBN that no catalogue has. */
export const CODE_INCONNU = '9782040119997';

/** What stands on a tin of beans. */
export const CODE_D_EPICERIE = '4006381333931';

/** Twelve digits of an ISBN with the one that checks them. */
export function avecSaCle(douze: string): string {
  const somme = [...douze].reduce((total, chiffre, place) => total + Number(chiffre) * (place % 2 ? 3 : 1), 0);
  return douze + ((10 - (somme % 10)) % 10);
}

/** Enough volumes for a pile of sixty codes. */
const SERIE: readonly Oeuvre[] = Array.from({ length: 24 }, (_, place) => ({
  titre: `Carnets de route, ${place + 1}`,
  auteurs: [JEANNE_DUPONT],
  annee: 1999 + place,
  editions: [
    {
      isbn: avecSaCle(`9782040113${String(place).padStart(2, '0')}`),
      editeur: 'Éditions du Lierre',
      annee: 1999 + place,
      pages: 140 + place,
      collection: 'Carnets de route',
    },
  ],
}));

/** Made-up books, old and new, French and foreign; twelve of them have a garden in their title. */
export const OEUVRES: readonly Oeuvre[] = [
  {
    titre: 'La Mer',
    auteurs: [ANA_SOL],
    annee: 1985,
    resume:
      'Une gardienne de phare apprend à lire le temps. [Lire un extrait](https://exemple.org/la-mer)\r\n\r\n([source][1])',
    editions: [
      { isbn: '9782040110017', editeur: 'Éditions du Lierre', annee: 1987, pages: 212, traducteur: LUC_DUBOIS },
      {
        isbn: '9782370110022',
        editeur: 'Le Phare',
        annee: 2016,
        pages: 224,
        collection: 'Le Phare de poche',
        traducteur: LUC_DUBOIS,
      },
      { isbn: '9788460110033', editeur: 'Ediciones del Faro', annee: 1985, pages: 198, langue: 'spa', titre: 'El mar' },
      { isbn: '9780140110043', editeur: 'Northgate Press', annee: 1990, pages: 205, langue: 'eng', titre: 'The Sea' },
    ],
  },
  {
    titre: 'Le Phare de Brumeval',
    auteurs: [JEANNE_DUPONT],
    annee: 2004,
    resume: 'Trois sœurs héritent d’un phare éteint.',
    editions: [
      { isbn: '9782040110109', editeur: 'Éditions du Lierre', annee: 2004, pages: 318, collection: 'Grand large' },
      { isbn: '9782370110114', editeur: 'Le Phare', annee: 2009, pages: 352, collection: 'Le Phare de poche' },
    ],
  },
  {
    titre: 'Les Marées du nord',
    auteurs: [JEANNE_DUPONT],
    annee: 2019,
    editions: [
      {
        isbn: '9782040110208',
        editeur: 'Éditions du Lierre',
        annee: 2019,
        pages: 264,
        sousTitres: ['chronique d’une île'],
      },
    ],
  },
  {
    titre: 'L’Île aux lichens',
    auteurs: [PAUL_MARTIN, CLAIRE_MOREL],
    annee: 2012,
    editions: [{ isbn: '9782910110307', editeur: 'Atelier des Marges', annee: 2012, pages: 144 }],
  },
  {
    titre: 'La Ligne de crête',
    auteurs: [MARIE_ANNE_LEFORT],
    annee: 2023,
    editions: [{ isbn: '9791090110403', editeur: 'Sel & Cie', annee: 2023, pages: 176 }],
  },
  {
    titre: 'Un hiver sans neige',
    auteurs: [MARIE_ANNE_LEFORT],
    annee: 1974,
    editions: [{ isbn: '9782040110505', editeur: 'Éditions du Lierre', annee: 1974, pages: 190 }],
  },
  {
    titre: 'Poèmes du soir',
    auteurs: [HOMERINE],
    annee: 1931,
    editions: [{ isbn: '', editeur: 'Imprimerie du Port', annee: 1931, pages: 64, connueDe: 'bnf' }],
  },
  {
    titre: 'The Salt Road',
    auteurs: [ELLEN_MARSH],
    annee: 2011,
    resume: 'A family walks the old salt road from the sea to the mountains.',
    editions: [
      { isbn: '9780140110609', editeur: 'Northgate Press', annee: 2011, pages: 401, langue: 'eng' },
      {
        isbn: '9782370110619',
        editeur: 'Le Phare',
        annee: 2013,
        pages: 430,
        titre: 'La Route du sel',
        traducteur: LUC_DUBOIS,
      },
    ],
  },
  {
    titre: 'Salt & Iron',
    auteurs: [ELLEN_MARSH],
    annee: 2015,
    editions: [{ isbn: '9780140110708', editeur: 'NORTHGATE PRESS', annee: 2015, pages: 377, langue: 'eng' }],
  },
  {
    titre: 'Das stille Haus',
    auteurs: [GRETA_HOLM],
    annee: 2001,
    editions: [{ isbn: '9783510110803', editeur: 'Lindenverlag', annee: 2001, pages: 288, langue: 'ger' }],
  },
  {
    titre: 'Il giardino di pietra',
    auteurs: [MARCO_RIVA],
    annee: 1996,
    editions: [{ isbn: '9788800110907', editeur: 'Edizioni del Molo', annee: 1996, pages: 230, langue: 'ita' }],
  },
  {
    titre: 'Война и снег',
    auteurs: [IVAN_SEVEROV],
    annee: 1969,
    editions: [
      {
        isbn: '9785020111004',
        editeur: 'Северная книга',
        annee: 1989,
        pages: 512,
        langue: 'rus',
        translitteration: 'Voïna i sneg',
      },
    ],
  },
  {
    titre: '海と灯台',
    auteurs: [HARUKO_MINAMI],
    annee: 1978,
    editions: [
      { isbn: '9784100111101', editeur: '南風社', annee: 1978, pages: 240, langue: 'jpn', connueDe: 'openLibrary' },
    ],
  },
  {
    titre: '山の手紙',
    auteurs: [HARUKO_MINAMI],
    annee: 1982,
    editions: [
      { isbn: '9784100111118', editeur: '南風社', annee: 1982, pages: 256, langue: 'jpn', connueDe: 'openLibrary' },
    ],
  },
  {
    titre: 'Oiseaux des grèves',
    auteurs: [PAUL_MARTIN],
    annee: 2008,
    editions: [{ isbn: '9782910111205', editeur: 'Atelier des Marges', annee: 2008, pages: 96, roleDesAuteurs: '340' }],
  },
  {
    titre: 'Capitaine Brume, tome 1',
    auteurs: [CLAIRE_MOREL],
    annee: 2017,
    editions: [
      { isbn: '9782910111311', editeur: 'Atelier des Marges', annee: 2017, pages: 48, illustrateur: LUC_DUBOIS },
    ],
  },
  {
    titre: 'Capitaine Brume, tome 2',
    auteurs: [CLAIRE_MOREL],
    annee: 2018,
    editions: [
      { isbn: '9782910111328', editeur: 'Atelier des Marges', annee: 2018, pages: 48, illustrateur: LUC_DUBOIS },
    ],
  },
  {
    titre: 'Horaires des bacs',
    auteurs: [],
    annee: 1992,
    editions: [{ isbn: '9782040111403', editeur: 'Éditions du Lierre', annee: 1992, pages: 32 }],
  },
  {
    titre: 'Petit vocabulaire des vents',
    auteurs: [CLAIRE_MOREL],
    annee: 2021,
    editions: [{ isbn: '9782910111502', editeur: 'Atelier des Marges', annee: 2021, pages: 80, connueDe: 'bnf' }],
  },
  {
    titre: 'Notes from a Harbour',
    auteurs: [ELLEN_MARSH],
    annee: 2020,
    editions: [
      {
        isbn: '9780140111606',
        editeur: 'Northgate Press',
        annee: 2020,
        pages: 128,
        langue: 'eng',
        connueDe: 'openLibrary',
      },
    ],
  },
  {
    titre: 'La Mer, lue par l’auteur',
    auteurs: [ANA_SOL],
    annee: 2010,
    editions: [
      { isbn: '9782370111708', editeur: 'Le Phare', annee: 2010, pages: 0, connueDe: 'bnf', autreQuUnLivre: 'disque' },
    ],
  },
  {
    titre: 'Le Jardin d’hiver',
    auteurs: [ANA_SOL],
    annee: 1990,
    editions: [{ isbn: '9782040112004', editeur: 'Éditions du Lierre', annee: 1990, pages: 120 }],
  },
  {
    titre: 'Un jardin en ville',
    auteurs: [JEANNE_DUPONT],
    annee: 1992,
    editions: [{ isbn: '9782040112011', editeur: 'Éditions du Lierre', annee: 1992, pages: 131 }],
  },
  {
    titre: 'Le Jardin des absents',
    auteurs: [PAUL_MARTIN],
    annee: 1994,
    editions: [{ isbn: '9782040112028', editeur: 'Éditions du Lierre', annee: 1994, pages: 142 }],
  },
  {
    titre: 'Jardins de sel',
    auteurs: [CLAIRE_MOREL],
    annee: 1996,
    editions: [{ isbn: '9782040112035', editeur: 'Éditions du Lierre', annee: 1996, pages: 153 }],
  },
  {
    titre: 'Le Dernier Jardin',
    auteurs: [MARIE_ANNE_LEFORT],
    annee: 1998,
    editions: [{ isbn: '9782040112042', editeur: 'Éditions du Lierre', annee: 1998, pages: 164 }],
  },
  {
    titre: 'Petit traité du jardin',
    auteurs: [LUC_DUBOIS],
    annee: 2000,
    editions: [{ isbn: '9782040112059', editeur: 'Éditions du Lierre', annee: 2000, pages: 175 }],
  },
  {
    titre: 'Le Jardin sous la pluie',
    auteurs: [GRETA_HOLM],
    annee: 2002,
    editions: [{ isbn: '9782040112066', editeur: 'Éditions du Lierre', annee: 2002, pages: 186 }],
  },
  {
    titre: 'Un jardin pour deux',
    auteurs: [MARCO_RIVA],
    annee: 2004,
    editions: [{ isbn: '9782040112073', editeur: 'Éditions du Lierre', annee: 2004, pages: 197 }],
  },
  {
    titre: 'Le Jardin de pierre',
    auteurs: [ELLEN_MARSH],
    annee: 2006,
    editions: [{ isbn: '9782040112080', editeur: 'Éditions du Lierre', annee: 2006, pages: 208 }],
  },
  {
    titre: 'Jardin noir',
    auteurs: [HOMERINE],
    annee: 2008,
    editions: [{ isbn: '9782040112097', editeur: 'Éditions du Lierre', annee: 2008, pages: 219 }],
  },
  {
    titre: 'Les Heures du jardin',
    auteurs: [JEANNE_DUPONT],
    annee: 2010,
    editions: [{ isbn: '9782040112103', editeur: 'Éditions du Lierre', annee: 2010, pages: 230 }],
  },
  {
    titre: 'Jardins d’enfance',
    auteurs: [ANA_SOL],
    annee: 2012,
    editions: [{ isbn: '9782040112110', editeur: 'Éditions du Lierre', annee: 2012, pages: 241 }],
  },
  ...SERIE,
  // Edited by one and ended by another; then a book whose author has no part that the BnF could name.
  {
    titre: 'Dictionnaire des ponts',
    auteurs: [HELENE_GARNIER],
    annee: 2014,
    editions: [
      {
        isbn: '9782040114008',
        editeur: 'Éditions du Lierre',
        annee: 2014,
        pages: 640,
        roleDesAuteurs: '651',
        postfacier: MARC_OLIVIER,
      },
    ],
  },
  {
    titre: 'L’Art du nœud',
    auteurs: [MARC_OLIVIER],
    annee: 2015,
    editions: [{ isbn: '9782040114015', editeur: 'Éditions du Lierre', annee: 2015, pages: 72, roleDesAuteurs: '570' }],
  },
];

/** The sixty codes that a test may scan and find. */
export const CODES_CONNUS: readonly string[] = OEUVRES.flatMap(({ editions }) =>
  editions.filter(({ isbn, autreQuUnLivre }) => isbn !== '' && !autreQuUnLivre).map(({ isbn }) => isbn),
).slice(0, 60);
