import type { Element } from './encyclopedia/items';
import { FEMINA, FEMME, GONCOURT, HOMME, roman } from './encyclopedia/world';

/** A book as the AI names it. */
export function nomme(titre: string, auteur: string, reste: object = {}) {
  return { titre, auteur, titreOriginal: '', n: 0, lien: 'Pour la mer.', court: 'La mer.', ...reste };
}

/** Two books that the catalogues know, and one that nobody wrote. */
export const PROPOSITION_DU_JOUR = {
  prochaines: [],
  decouvertes: [
    nomme('La Ligne de crête', 'Marie-Anne Lefort', { traits: [2] }),
    nomme('Le Phare de Brumeval', 'Jeanne Dupont', {
      lien: 'Des sœurs à l’étroit, comme dans « Madame Bovary ».',
      traits: [1, 3],
    }),
    nomme('Le Livre de brume', 'Octave Fantôme'),
  ],
  univers: ['Vies de province', 'Grandes fresques', 'La mer, au loin'],
};

/** The author and the book, for the encyclopedia. */
export function laureat(numero: number, titre: string, nom: string, annee: number, qid = GONCOURT): Element[] {
  const [auteur, livre] = [`Q7${numero}0`, `Q7${numero}1`];
  const faits = numero % 2 ? FEMME : HOMME;
  return [{ qid: auteur, nom, faits, prix: [{ qid, annee, pour: livre }] }, roman(livre, titre, auteur)];
}

/** Of the two years before the tests' own. */
export const LAUREATS = [
  ...laureat(1, 'Les Marées du nord', 'Jeanne Dupont', 2025),
  ...laureat(2, 'Oiseaux des grèves', 'Paul Martin', 2024, FEMINA),
];

/** A `retouche` that stores a setting. */
export const avecLeReglage = (cle: string, valeur: string) =>
  `INSERT OR REPLACE INTO reglages (cle, valeur) VALUES ('${cle}', '${valeur.replaceAll("'", "''")}');`;

export const AVEC_SON_ACCORD = avecLeReglage('ia.propositions', 'oui');
