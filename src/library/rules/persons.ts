import { objetsDuJson, texteDuJson } from '../../store/rules/json';
import type { LivreEnBase, PersonneEnBase, PersonneLiee } from '../../store/rules/records';
import { pourChercher } from '../../store/rules/search';

/** Where a name is cut into words: white space, apostrophes, hyphens and dashes. */
export const COUPURES_DES_NOMS = /[\s'’\-–—]+/;

export const PETITS_MOTS_DES_MAISONS: readonly string[] = [
  'le',
  'la',
  'les',
  'de',
  'du',
  'des',
  'et',
  'aux',
  'au',
  'a',
  'l',
  'd',
  'en',
];

function motsDuNom(nom: string | null | undefined): string[] {
  return (nom ?? '').split(COUPURES_DES_NOMS).filter(Boolean);
}

function initiales(mots: readonly string[]): string {
  return mots
    .map((mot) => [...mot][0])
    .join('')
    .toLocaleUpperCase('fr');
}

function estEnMinuscules(mot: string): boolean {
  return mot === mot.toLocaleLowerCase('fr') && mot !== mot.toLocaleUpperCase('fr');
}

/** The first and the last word of a name; "de la" says nothing. */
export function initialesDAuteur(nom: string | null | undefined): string {
  const mots = motsDuNom(nom);
  const grands = mots.filter((mot) => !estEnMinuscules(mot));
  const gardes = grands.length > 0 ? grands : mots;
  return initiales(gardes.length > 1 ? [gardes[0]!, gardes.at(-1)!] : gardes);
}

/** The first two words of a publisher's name, past the small ones. */
export function initialesDeMaison(nom: string | null | undefined): string {
  const mots = motsDuNom(nom);
  const grands = mots.filter((mot) => !PETITS_MOTS_DES_MAISONS.includes(pourChercher(mot)));
  return initiales((grands.length > 0 ? grands : mots).slice(0, 2));
}

function nonVides(themes: readonly string[] | null | undefined): string[] {
  return (themes ?? []).filter((theme) => theme.trim() !== '');
}

/**
 * A person's own themes, else those of their books.
 * @public
 */
export function themesDeLAuteur(
  themes: readonly string[] | null | undefined,
  livres: readonly Pick<LivreEnBase, 'themes'>[] = [],
): string[] {
  const propres = nonVides(themes);
  return propres.length > 0 ? propres : [...new Set(livres.flatMap((livre) => nonVides(livre.themes)))];
}

// ---------------------------------------------------------------------------
// The field where a book's persons are chosen
// ---------------------------------------------------------------------------

/** The roles that a person of the work can be given. */
export const ROLES_DU_CHAMP = ['Auteur', 'Éditeur scientifique'] as const;

/** Fewer letters would propose half of the library. */
export const LETTRES_POUR_PROPOSER = 2;

/** One person of the list while it is edited. */
export interface PersonneEnSaisie {
  /** Tells the entries of one list apart, two of one person included. */
  cle: string;
  /** Null for a person who has no record yet. */
  id: string | null;
  nomAffichage: string;
  role: string;
  photo?: string | null;
  nouvelle?: boolean;
}

export function personnesEnSaisie(
  personnes: readonly Pick<PersonneLiee, 'id' | 'nomAffichage' | 'role' | 'photo'>[] = [],
): PersonneEnSaisie[] {
  return personnes.map(({ id, nomAffichage, role, photo }) => {
    const sonRole = role || 'Auteur';
    return { cle: `${sonRole}:${id}`, id, nomAffichage, role: sonRole, photo };
  });
}

/** A list that was being edited when the phone ended the app; `stockees` when it can't be read. */
export function personnesLaissees(lues: unknown, stockees: PersonneEnSaisie[]): PersonneEnSaisie[] {
  if (!Array.isArray(lues)) return stockees;
  const nommees = objetsDuJson(lues).filter(({ cle, nomAffichage, role }) =>
    [cle, nomAffichage, role].every((texte) => texteDuJson(texte) !== ''),
  );
  return nommees as unknown as PersonneEnSaisie[];
}

/** The known persons that the typed name finds, without those already in the list. */
export function personnesAProposer<P extends Pick<PersonneEnBase, 'id'>>(
  frappe: string,
  personnes: readonly PersonneEnSaisie[],
  chercher: (frappe: string) => readonly P[],
): P[] {
  if (frappe.trim().length < LETTRES_POUR_PROPOSER) return [];
  return chercher(frappe).filter(({ id }) => personnes.every((choisie) => choisie.id !== id));
}

export function personneChoisie(
  { id, nomAffichage, photo }: Pick<PersonneEnBase, 'id' | 'nomAffichage' | 'photo'>,
  role: string,
  maintenant = Date.now(),
): PersonneEnSaisie {
  return { cle: `${id}:${maintenant}`, id, nomAffichage, role, photo };
}

/** A person whose record is made when the book is saved. */
export function personneACreer(frappe: string, role: string, maintenant = Date.now()): PersonneEnSaisie {
  return { cle: `neuve:${maintenant}`, id: null, nomAffichage: frappe.trim(), role, nouvelle: true };
}
