// What the encyclopedias of the tests know. Classes, trades and prizes bear their true identifiers; the others are made up.
import { type Element, INCONNU, imageDeCommons, premierJanvier } from './items';

export const FEMME = { P31: 'Q5', P21: 'Q6581072' };
export const HOMME = { P31: 'Q5', P21: 'Q6581097' };

export const ROMANCIER = 'Q6625963';
export const POETE = 'Q49757';
export const CHANTEUR = 'Q177220';
export const NOBEL = 'Q37922';
export const GONCOURT = 'Q187300';
export const FEMINA = 'Q18945';
export const EDITEUR = 'Q1320047';
export const COLLECTION = 'Q20655472';
export const FRANCE = 'Q142';
export const ROMAN = 'Q8261';

export function roman(qid: string, nom: Element['nom'], auteur: string, annee?: number): Element {
  return { qid, nom, faits: { P31: ROMAN, P50: auteur, ...(annee && { P577: premierJanvier(annee) }) } };
}

const VOCABULAIRE: Element[] = [
  { qid: ROMANCIER, nom: 'romancier ou romancière' },
  { qid: POETE, nom: 'poète ou poétesse' },
  { qid: CHANTEUR, nom: 'chanteur ou chanteuse' },
  { qid: NOBEL, nom: 'prix Nobel de littérature' },
  { qid: GONCOURT, nom: 'prix Goncourt' },
  { qid: FEMINA, nom: 'prix Femina' },
  { qid: ROMAN, nom: 'roman', faits: { P279: 'Q7725634' } },
  { qid: FRANCE, nom: 'France' },
  { qid: 'Q901', nom: 'Rouen' },
  { qid: 'Q902', nom: { mul: 'Croisset' } },
  { qid: 'Q903', nom: '7e arrondissement de Paris' },
  { qid: 'Q904', nom: 'Saint-Malo' },
  { qid: 'Q905' },
];

/** Of the library "quelques-livres". */
const CLASSIQUES: Element[] = [
  {
    qid: 'Q1001',
    nom: 'Gustave Flaubert',
    description: 'romancier français',
    naissance: '1821-12-12',
    deces: '1880-05-08',
    faits: {
      ...HOMME,
      P213: '0000 0001 2276 2442',
      P268: '11902894q',
      P18: imageDeCommons('Gustave Flaubert par Nadar.jpg'),
      P19: 'Q901',
      P20: 'Q902',
      P27: FRANCE,
      P106: ROMANCIER,
      P800: ['Q1101', 'Q1102'],
    },
    introduction:
      'Gustave Flaubert est un écrivain français né à Rouen le 12 décembre 1821 et mort à Croisset le 8 mai 1880.\nProsateur de premier plan, il a marqué la littérature par la profondeur de ses analyses, son souci de réalisme et son regard lucide sur les comportements des individus et de la société. La force de son style se révèle dans de grands romans.',
  },
  roman('Q1101', 'Madame Bovary', 'Q1001', 1857),
  roman('Q1102', { mul: 'Salammbô' }, 'Q1001', 1862),
  roman('Q1103', 'L’Éducation sentimentale', 'Q1001', 1869),
  roman('Q1104', 'Bouvard et Pécuchet', 'Q1001'),
  roman('Q1105', { en: 'Memoirs of a Madman' }, 'Q1001', 1901),
  {
    qid: 'Q1002',
    nom: { mul: 'Victor Hugo' },
    alias: ['Victor-Marie Hugo'],
    naissance: '1802-02-26',
    deces: '1885-05-22',
    faits: {
      ...HOMME,
      P18: [imageDeCommons('Victor Hugo 1876.jpg'), imageDeCommons('Victor Hugo 1884.jpg')],
      P19: INCONNU,
      P20: 'Q905',
      P106: [POETE, 'Q905'],
    },
    introduction: 'Victor Hugo est un poète, dramaturge et romancier français.',
  },
  {
    qid: 'Q1201',
    nom: 'Éditions Pocket',
    faits: {
      P31: EDITEUR,
      P159: 'Q903',
      P17: FRANCE,
      P571: premierJanvier(1962),
      P856: 'https://www.pocket.example/',
      P154: imageDeCommons('Logo Pocket.png'),
    },
  },
  { qid: 'Q1202', nom: 'Folio', faits: { P31: COLLECTION } },
];

/** Nobody of these ever lived. They were born on the day on which the tests take place. */
const NES_LE_DIX_MARS: Element[] = [
  {
    qid: 'Q2001',
    nom: 'Maëlle Kervadec',
    description: 'romancière française',
    naissance: '1904-03-10',
    deces: '1987-11-02',
    langues: 64,
    faits: {
      ...FEMME,
      P18: imageDeCommons('Maëlle Kervadec 1952.jpg'),
      P19: 'Q904',
      P106: [ROMANCIER, POETE],
      P800: ['Q2101', 'Q2102', 'Q2103'],
    },
    prix: [
      { qid: NOBEL, annee: 1971 },
      { qid: GONCOURT, annee: 1950, pour: 'Q2102' },
    ],
    introduction:
      'Maëlle Kervadec, née le 10 mars 1904 à Saint-Malo, est une romancière et poétesse française. Elle a raconté toute sa vie les îles et ceux qui les quittent.',
    lignes: { fr: 'Maëlle Kervadec, romancière française.', en: 'Maëlle Kervadec, French novelist' },
  },
  roman('Q2101', 'Les Grandes Marées', 'Q2001', 1931),
  roman('Q2102', 'La Maison du passeur', 'Q2001', 1950),
  roman('Q2103', 'Cahiers de l’estran', 'Q2001'),
  {
    qid: 'Q2002',
    nom: { mul: 'Tomas Lindqvarn' },
    naissance: '1961-03-10',
    langues: 31,
    faits: { ...HOMME, P106: POETE, P800: 'Q2104' },
    introduction: 'Tomas Lindqvarn est un poète suédois.',
    lignes: { en: 'Tomas Lindqvarn, Swedish poet' },
  },
  roman('Q2104', { en: 'Winter Ferry' }, 'Q2002', 1999),
  {
    qid: 'Q2003',
    nom: 'Lou Brémontier',
    naissance: '1975-03-10',
    langues: 80,
    faits: { ...FEMME, P106: CHANTEUR },
    lignes: { fr: 'Lou Brémontier, autrice-compositrice.' },
  },
  {
    qid: 'Q2004',
    nom: 'Aldo Ferrucane',
    naissance: '1988-03-10',
    langues: 120,
    faits: HOMME,
    lignes: { fr: 'Aldo Ferrucane, footballeur italien.' },
  },
];

export const LE_MONDE: readonly Element[] = [...VOCABULAIRE, ...CLASSIQUES, ...NES_LE_DIX_MARS];

/** `Artist` as Commons gives it, by file; any other picture is by somebody unknown. */
export const ARTISTES: Readonly<Record<string, string>> = {
  'Gustave Flaubert par Nadar.jpg':
    '<ul>\n<li><bdi><a href="https://fr.wikipedia.org/wiki/Nadar" title="Nadar">Nadar</a></bdi></li>\n<li>atelier &quot;Tournachon&#160;&amp; fils&quot;</li></ul>\n',
};

export const ARTISTE_INCONNU = 'Unknown author<span style="display: none;">Unknown <span>author</span></span>';
