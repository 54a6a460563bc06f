import { nomsDe, sansMarques } from '../../store/rules/texts';

/** A book of the library that the AI proposes to read next. */
export interface ProchaineLecture {
  livreId: string;
  /** Its reason, or null when the library doesn't bear it out. */
  pourquoi: string | null;
}

/** A book that the AI names and the reader doesn't have. No catalogue has confirmed it yet. */
export interface DecouverteRendue {
  titre: string;
  auteur: string;
  titreOriginal: string;
  /** The book of the library it starts from. */
  livreId: string | null;
  lien: string | null;
  court: string | null;
  /** Numbers, from 1, of traits of the reader's universe. */
  traits?: number[];
  pourToi?: string | null;
  naissance?: number;
  pays?: string;
}

/** Characters of a reason, an emoji counting as one. */
export const POURQUOI_AU_PLUS = 160;
export const PHRASES_DU_POURQUOI_AU_PLUS = 2;

const CITATION = /«([^»]*)»|“([^”]*)”|"([^"]*)"/g;

/** The titles that a reason quotes. */
export function citationsDuTexte(texte: string): string[] {
  return nomsDe([...texte.matchAll(CITATION)].map(([, ...formes]) => formes.find((forme) => forme !== undefined)));
}

/** How many sentences there are; the point of a quoted title ends none. */
export function phrasesDuTexte(texte: string): number {
  return texte
    .replace(CITATION, ' « » ')
    .split(/(?<=[.!?…])(?=\s|$)/)
    .filter((phrase) => /[\p{L}\p{N}]/u.test(phrase)).length;
}

/** "un" is an article more often than a number. */
const NOMBRES_EN_LETTRES: ReadonlyMap<string, number> = new Map([
  ['deux', 2],
  ['trois', 3],
  ['quatre', 4],
  ['cinq', 5],
  ['six', 6],
  ['sept', 7],
  ['huit', 8],
  ['neuf', 9],
  ['dix', 10],
  ['onze', 11],
  ['douze', 12],
  ['treize', 13],
  ['quatorze', 14],
  ['quinze', 15],
  ['seize', 16],
  ['vingt', 20],
  ['trente', 30],
  ['quarante', 40],
  ['cinquante', 50],
  ['soixante', 60],
  ['cent', 100],
  ['mille', 1000],
]);

/** Spaces may group thousands, but "en 1998 300 pages" holds two numbers. */
const EN_CHIFFRES = /(?:\d{1,3}(?:[ \u00A0\u202F]\d{3}(?!\d))+|\d+)(?:[.,]\d+)?/g;

/** The numbers of a text: those in figures, then those in words. */
export function nombresDuTexte(texte: string): number[] {
  const enChiffres = [...texte.matchAll(EN_CHIFFRES)].map(([nombre]) =>
    Number(nombre.replace(/\s/g, '').replace(',', '.')),
  );
  const mots =
    sansMarques(texte)
      .toLowerCase()
      .match(/[a-z]+/g) ?? [];
  return [...enChiffres, ...mots.flatMap((mot) => NOMBRES_EN_LETTRES.get(mot) ?? [])];
}
