import { longueurDuTexte, mesurerLeTexte } from './lettering';

/** Of the size it was designed at, whatever size the reader asks for: smaller, a title would no longer be one. */
const PART_AU_MOINS = 0.7;

/** The lengths are reckoned, not measured. */
const JEU = 2;

/** A phone rounds the size of letters up to its next pixel, of which there are at least two to a point. */
const ARRONDI = 0.5;

export interface PlaceDuTitre {
  /** 0 until it is known. */
  largeur: number;
  corps: number;
  /** How many times larger the reader wants every text. */
  echelle: number;
  uneLigne: boolean;
}

/**
 * The share of its size at which a title in Literata keeps to its one line, or else keeps every word whole.
 * One that would be cut all the same keeps its size.
 */
export function partQuiTient(texte: string, { largeur, corps, echelle, uneLigne }: PlaceDuTitre): number {
  if (largeur <= 0) return 1;
  const lettres = { corps: corps * echelle };
  const longueur = uneLigne ? longueurDuTexte(texte, lettres) : mesurerLeTexte(texte, lettres).plusLongMot;
  const part = (largeur - JEU) / longueur;
  return part < PART_AU_MOINS / echelle ? 1 : Math.min(1, part - ARRONDI / lettres.corps);
}
