import { PAGES_DE_LA_CARTOGRAPHIE } from '../../statistics/rules/views-and-titles';
import { nombreLisible } from '../../store/rules/texts';

/** The page of the statistics that each sentence opens. */
export const PAGE_DE_LA_PHRASE = {
  pays: PAGES_DE_LA_CARTOGRAPHIE.pays,
  annees: PAGES_DE_LA_CARTOGRAPHIE.temps,
  genres: PAGES_DE_LA_CARTOGRAPHIE.genres,
  passages: PAGES_DE_LA_CARTOGRAPHIE.livre,
  mois: PAGES_DE_LA_CARTOGRAPHIE.rythme,
  miChemin: PAGES_DE_LA_CARTOGRAPHIE.rythme,
  anniversaire: PAGES_DE_LA_CARTOGRAPHIE.bilan,
  sans: PAGES_DE_LA_CARTOGRAPHIE.bilan,
} as const;

/** Said, in full and on one line, while the library has nothing to tell. */
export const PHRASE_SANS_DONNEES = 'Ta bibliothèque commence ici. Chaque livre y ajoutera sa voix.';
export const LIGNE_SANS_DONNEES = 'Tout commence ici.';

/** A longer sentence gives way to its short form. */
export const SIGNES_DE_LA_PHRASE = 100;

/** A genre with its article, and shorter where the name is long. */
export const GENRES_DE_LA_PHRASE: ReadonlyMap<string, { nom: string; court?: string }> = new Map([
  ['Littérature générale', { nom: 'la littérature générale', court: 'la littérature' }],
  ['Polar & thriller', { nom: 'le polar' }],
  ['Science-fiction', { nom: 'la science-fiction', court: 'la SF' }],
  ['Fantastique & fantasy', { nom: 'le fantastique' }],
  ['Romance', { nom: 'la romance' }],
  ['Nouvelles', { nom: 'les nouvelles' }],
  ['Poésie', { nom: 'la poésie' }],
  ['Théâtre', { nom: 'le théâtre' }],
  ['Récit & témoignage', { nom: 'le récit' }],
  ['Biographie & mémoires', { nom: 'la biographie' }],
  ['Essai & documents', { nom: 'l’essai' }],
  ['Histoire & sciences humaines', { nom: 'l’histoire' }],
  ['Bande dessinée & manga', { nom: 'la bande dessinée', court: 'la BD' }],
  ['Jeunesse', { nom: 'les livres jeunesse', court: 'la jeunesse' }],
  ['Beaux livres & pratique', { nom: 'les beaux livres' }],
]);

const EN_LETTRES = ['', 'un', 'deux', 'trois'];

/** A sentence spells its small numbers. */
export function nombreDeLaPhrase(combien: number | null | undefined): string {
  return EN_LETTRES[combien ?? 0] || nombreLisible(combien);
}
