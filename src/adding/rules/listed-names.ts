import { premiereEnMajuscule } from '../../store/rules/texts';

// French lists often write the family name first. What is certain is turned round; the rest stays as it is.

/** How a table writes its authors, as far as the whole of it tells. */
export type NomsDuTableau = 'avec-virgule' | 'famille-en-tete' | 'libres';

/** A French reading site, which writes "Gaudé Laurent", heads a column so. */
const COLONNE_DE_CE_SITE = /^date d entree dans /;

/** Fewer names tell nothing: "Goscinny, Uderzo" are two authors. */
const NOMS_AU_MOINS = 2;
const PRESQUE_TOUS = 0.8;

function autourDeLaVirgule(nom: string): [famille: string, prenom: string] | null {
  const [famille = '', prenom = '', ...suite] = nom.split(',').map((partie) => partie.trim());
  return famille === '' || prenom === '' || suite.length > 0 ? null : [famille, prenom];
}

/** `enTete`: the headings, folded. `auteurs`: cells of the table, from which names of one word say nothing. */
export function nomsDuTableau(enTete: readonly string[], auteurs: readonly string[]): NomsDuTableau {
  const entiers = [...new Set(auteurs)].filter((nom) => /[\s,]/.test(nom));
  const virgules = entiers.map(autourDeLaVirgule).filter((parties) => parties !== null);
  // Mostly "Zola, Émile", and not "A. E. Hotchner, Paul Newman", who are two.
  const courtes = virgules.filter((parties) => parties.some((partie) => !partie.includes(' ')));
  const tous = virgules.length >= PRESQUE_TOUS * entiers.length && courtes.length > virgules.length / 2;
  if (virgules.length >= NOMS_AU_MOINS && tous) return 'avec-virgule';
  return enTete.some((colonne) => COLONNE_DE_CE_SITE.test(colonne)) ? 'famille-en-tete' : 'libres';
}

const EN_CAPITALES = /^[\p{Lu}\p{M}'’-]{2,}$/u;
/** "JRR" and "PD" are initials. */
const UNE_SYLLABE = /[AEIOUY]/;

const estUnNomEnCapitales = (mot: string) =>
  mot.length > 2 && UNE_SYLLABE.test(mot.normalize('NFD')) && EN_CAPITALES.test(mot);

/** How many words in capitals stand before a first name: 2 of "LE CLÉZIO Jean-Marie", 0 of "Soazig AARON". */
function capitalesEnTete(mots: readonly string[]): number {
  const combien = mots.findIndex((mot) => !EN_CAPITALES.test(mot));
  const [prenom = '', ...suite] = mots.slice(Math.max(combien, 0));
  const certaines = /^\p{Lu}/u.test(prenom) && !suite.some((mot) => EN_CAPITALES.test(mot));
  return certaines && mots.slice(0, combien).some(estUnNomEnCapitales) ? combien : 0;
}

/** The first name first. */
export function auteurDuTableau(ecrit: string, noms: NomsDuTableau): string {
  const parties = noms === 'avec-virgule' ? autourDeLaVirgule(ecrit) : null;
  if (parties) return `${parties[1]} ${parties[0]}`;
  const mots = ecrit.split(/[\s,]+/).filter(Boolean);
  const deuxMots = noms === 'famille-en-tete' && mots.length === 2 && !ecrit.includes(',');
  const deFamille = capitalesEnTete(mots) || (deuxMots ? 1 : 0);
  return deFamille === 0 ? ecrit : [...mots.slice(deFamille), ...mots.slice(0, deFamille)].join(' ');
}

/** "Le Petit prince" of "Petit prince (Le)". */
export function titreDuTableau(ecrit: string): string {
  const [, titre, article = ''] = /^(\S.*?) ?\((les?|la|l['’]|une?|des|the)\)$/i.exec(ecrit) ?? [];
  if (!titre) return ecrit;
  return `${premiereEnMajuscule(article)}${/['’]$/.test(article) ? '' : ' '}${titre}`;
}
