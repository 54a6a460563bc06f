import { borner } from '../../store/rules/numbers';
import { ponctuationAttachee, sansMarques } from '../../store/rules/texts';

/** The advances of Literata Medium in hundredths of its size, from the space to the tilde. */
const CHASSES = [
  20, 33, 40, 68, 57, 87, 82, 24, 34, 34, 45, 58, 33, 35, 33, 45, 59, 41, 52, 55, 57, 52, 55, 52, 56, 54, 33, 33, 58,
  58, 58, 54, 88, 74, 67, 70, 77, 65, 62, 76, 84, 41, 56, 76, 64, 100, 83, 77, 62, 77, 73, 60, 74, 80, 74, 110, 72, 72,
  67, 34, 45, 34, 58, 47, 50, 55, 62, 51, 63, 53, 40, 57, 67, 34, 32, 63, 34, 98, 67, 60, 63, 61, 50, 47, 41, 65, 60,
  87, 58, 59, 50, 37, 43, 37, 58,
];

/** Of its small capitals, from a to z. */
const CHASSES_DES_PETITES_CAPITALES = [
  65, 60, 62, 68, 57, 55, 67, 74, 37, 49, 68, 57, 87, 72, 69, 56, 69, 65, 55, 65, 71, 66, 96, 65, 63, 59,
];

const AUTRES_CHASSES: Readonly<Record<string, number>> = {
  '’': 32,
  '«': 51,
  '»': 51,
  '…': 90,
  œ: 92,
  Œ: 108,
  '\u00A0': 20,
  '\u202F': 10,
  '\u2060': 0,
};

/** Greek and Cyrillic letters, on the wide side; ideographs and emoji fill their square. */
const CHASSE_D_UNE_LETTRE = 72;
const CHASSE_D_UN_IDEOGRAMME = 105;
const PREMIER_IDEOGRAMME = 0x2000;

export interface Lettres {
  corps: number;
  /** Added after each sign. */
  approche?: number;
  petitesCapitales?: boolean;
}

function chasseDe(code: number, petitesCapitales: boolean): number {
  return (
    (petitesCapitales ? CHASSES_DES_PETITES_CAPITALES[code - 97] : undefined) ??
    CHASSES[code - 32] ??
    AUTRES_CHASSES[String.fromCodePoint(code)] ??
    (code < PREMIER_IDEOGRAMME ? CHASSE_D_UNE_LETTRE : CHASSE_D_UN_IDEOGRAMME)
  );
}

/**
 * How long a line of Literata Medium is, without drawing it. A shelf thus knows the size of all its books at once,
 * those out of sight too, and is the same on every phone.
 */
export function longueurDuTexte(texte: string, { corps, approche = 0, petitesCapitales = false }: Lettres): number {
  const signes = sansMarques(texte);
  let longueur = 0;
  // A phone's engine takes much longer over `for … of` a text, and a shelf measures every word on its spines.
  for (let rang = 0; rang < signes.length; rang += 1) {
    const code = signes.codePointAt(rang)!;
    if (code > 0xffff) rang += 1;
    longueur += (chasseDe(code, petitesCapitales) * corps) / 100 + approche;
  }
  return longueur;
}

/**
 * A text ready to be broken into lines, at any length. A line may end after a space or a hyphen, but neither in "Bel-Ami"
 * nor where U+2060 follows.
 */
export interface TexteMesure {
  lettres: Lettres;
  mots: readonly { mot: string; longueur: number; espace: boolean }[];
  plusLongMot: number;
}

export function mesurerLeTexte(texte: string, lettres: Lettres): TexteMesure {
  const dessine = ponctuationAttachee(texte).replace(/[\t\r\n]/g, ' ');
  const mots = (dessine.match(/(?:[^ ]{4,}?-+(?![-\u2060])|[^ ]+) */g) ?? []).map((morceau) => {
    const mot = morceau.trimEnd();
    return { mot, longueur: longueurDuTexte(mot, lettres), espace: mot !== morceau };
  });
  return { lettres, mots, plusLongMot: Math.max(0, ...mots.map(({ longueur }) => longueur)) };
}

/** A text gives up no more than the rest of its size, or of its line, to keep a word whole. */
const PART_AU_MOINS = 0.7;

/** The share of its size at which the longest word fits on a line, if that can be. */
export function partPourLesMots({ plusLongMot }: TexteMesure, auPlus: number): number {
  return borner(Math.floor((100 * auPlus) / (plusLongMot * 1.001)) / 100, PART_AU_MOINS, 1);
}

/** The lines that the text takes. A word longer than a whole line goes on to the next. */
export function lignesDuTexte({ lettres, mots }: TexteMesure, auPlus: number): string[] {
  const blanc = longueurDuTexte(' ', lettres);
  const lignes: string[] = [];
  let ligne = '';
  let prise = 0;
  const faireDeLaPlace = (longueur: number) => {
    if (ligne === '' || prise + longueur <= auPlus) return;
    lignes.push(ligne.trimEnd());
    ligne = '';
    prise = 0;
  };
  const ecrire = (morceau: string, longueur: number) => {
    faireDeLaPlace(longueur);
    ligne += morceau;
    prise += longueur;
  };
  for (const { mot, longueur, espace } of mots) {
    faireDeLaPlace(longueur);
    if (longueur <= auPlus) ecrire(mot, longueur);
    else for (const signe of mot) ecrire(signe, longueurDuTexte(signe, lettres));
    if (espace) {
      ligne += ' ';
      prise += blanc;
    }
  }
  return [...lignes, ligne.trimEnd()];
}

/** How many lines a text takes in which the reader has set lines of their own. */
export function nombreDeLignes(texte: string, lettres: Lettres, auPlus: number): number {
  return texte
    .split('\n')
    .reduce((somme, ligne) => somme + lignesDuTexte(mesurerLeTexte(ligne, lettres), auPlus).length, 0);
}

/** The text on one line no longer than this, ending in "…" when it had to be cut: after a word, where little is lost by it. */
export function ligneCoupee(texte: string, lettres: Lettres, auPlus: number): string {
  if (longueurDuTexte(texte, lettres) <= auPlus) return texte;
  let reste = auPlus - longueurDuTexte('…', lettres);
  let debut = '';
  for (const signe of texte) {
    reste -= longueurDuTexte(signe, lettres);
    if (reste < 0) break;
    debut += signe;
  }
  const motsEntiers = texte.slice(0, Math.max(0, texte.lastIndexOf(' ', debut.length)));
  return `${(motsEntiers.length > PART_AU_MOINS * debut.length ? motsEntiers : debut).replace(/[\s,;:.]+$/, '')}…`;
}

/** So many lines at most; the last one says when there was more. */
export function lignesCoupees(texte: string, lettres: Lettres, auPlus: number, combien: number): string[] {
  const lignes = lignesDuTexte(mesurerLeTexte(texte, lettres), auPlus);
  if (lignes.length <= combien) return lignes;
  return [...lignes.slice(0, combien - 1), ligneCoupee(lignes.slice(combien - 1).join(' '), lettres, auPlus)];
}
