import type { FicheDAjout } from '../../src/store/books/writing';
import { GENRES } from '../../src/store/rules/closed-lists';

const CHOSES = [
  'La Maison',
  'Le Jardin',
  'Les Heures',
  'La Traversée',
  'Le Silence',
  'Les Oiseaux',
  'La Lettre',
  'Le Sel',
  'Les Rives',
  'La Neige',
  'L’Été',
  'Le Cœur',
  'Les Ombres',
  'La Route',
  'L’Écho',
];
const COMPLEMENTS = [
  'des marées',
  'de verre',
  'sans retour',
  'du nord',
  'de Clémence',
  'à l’aube',
  'des absents',
  'd’octobre',
  'sous la pluie',
  'de papier',
  'des vivants',
  'au loin',
  'de ma mère',
  'en hiver',
  'des collines',
  'du phare',
];
const PRENOMS = [
  'Anaïs',
  'Marc',
  'Élise',
  'Jonas',
  'Inès',
  'Pauline',
  'Théo',
  'Camille',
  'Aïcha',
  'Victor',
  'Lina',
  'Gaspard',
  'Zoé',
  'Émile',
  'Nora',
  'Basile',
  'Ada',
  'Côme',
  'Salomé',
  'Hugo',
];
const DEBUTS = [
  'Mar',
  'Val',
  'Ber',
  'Lan',
  'Cor',
  'Del',
  'Fau',
  'Gar',
  'Rou',
  'Mon',
  'Sau',
  'Tis',
  'Ver',
  'Cha',
  'Per',
];
const FINS = [
  'tin',
  'court',
  'nier',
  'gis',
  'bois',
  'lande',
  'vière',
  'teuil',
  'sac',
  'mont',
  'dal',
  'reau',
  'serand',
  'val',
];
const MAISONS = [
  'Les Marges',
  'Éditions du Phare',
  'La Table basse',
  'Rivages du soir',
  'Encre et Cie',
  'Le Pli',
  'Hauteville',
  'Sémaphore',
];
const STATUTS = ['À lire', 'À lire', 'À lire', 'Lu', 'Lu', 'Lu', 'Lu', 'En cours', 'À reprendre', 'Abandonné'];

/** The same numbers in the same order at every run. */
export function hasard(graine: number): (bornes: number) => number {
  let etat = graine;
  return (bornes) => {
    etat = (etat * 1664525 + 1013904223) % 4294967296;
    return Math.floor((etat / 4294967296) * bornes);
  };
}

function parmi<T>(liste: readonly T[], tirage: (bornes: number) => number): T {
  return liste[tirage(liste.length)]!;
}

export function unNom(numero: number): string {
  const famille = `${DEBUTS[numero % DEBUTS.length]}${FINS[Math.floor(numero / DEBUTS.length) % FINS.length]}`;
  return `${PRENOMS[Math.floor(numero / (DEBUTS.length * FINS.length)) % PRENOMS.length]} ${famille}`;
}

/** A thirteen-digit number of the right form, with its check digit. */
export function unIsbn(numero: number): string {
  const douze = `97829${String(numero).padStart(7, '0')}`;
  const somme = [...douze].reduce((total, chiffre, place) => total + Number(chiffre) * (place % 2 ? 3 : 1), 0);
  return `${douze}${(10 - (somme % 10)) % 10}`;
}

/** Likely books by likely people, none of whom exist. */
export function livreInvente(numero: number, auteurs: number): FicheDAjout {
  const tirage = hasard(numero + 7);
  for (let i = 0; i < 4; i += 1) tirage(2);
  const statut = parmi(STATUTS, tirage);
  const lu = statut === 'Lu';
  const suite = Math.floor(numero / (CHOSES.length * COMPLEMENTS.length));
  const titre = `${CHOSES[numero % CHOSES.length]} ${COMPLEMENTS[Math.floor(numero / CHOSES.length) % COMPLEMENTS.length]}`;
  return {
    titre: suite ? `${titre}, ${suite + 1}` : titre,
    auteur: unNom(tirage(auteurs)),
    statut,
    format: tirage(9) === 0 ? 'Numérique' : 'Papier',
    possession: 'Possédé',
    editeur: parmi(MAISONS, tirage),
    anneeEdition: 1950 + tirage(76),
    pages: 80 + tirage(600),
    genre: parmi(GENRES, tirage),
    langue: 'Français',
    isbn: unIsbn(numero),
    provenance: 'scan',
    ...(lu && {
      note: 1 + tirage(5),
      fin: new Date(Date.UTC(2016 + tirage(10), tirage(12), 1 + tirage(28), 12)).toISOString(),
      precisionFin: 'jour',
    }),
  };
}
