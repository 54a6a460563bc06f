import { NOMS_DES_JOURS, NOMS_DES_MOIS } from '../../store/rules/dates';

/** What the home page and the widget have to show, the most pressing first. */
export const ETATS_DU_WIDGET = ['seance', 'lecture', 'pile', 'envies'] as const;

/** For a library that never held a book. */
export const MOTS_DU_PREMIER_LIVRE = {
  phrase: 'Ta bibliothèque commence ici.',
  sousPhrase: 'Le reste viendra.',
  bouton: 'Ajouter mon premier livre',
} as const;

/** "lundi 3 mars", at the top of the page */
export function dateEnFrancais(date = new Date()): string {
  if (Number.isNaN(date.getTime())) return '';
  return `${NOMS_DES_JOURS[(date.getDay() + 6) % 7]} ${date.getDate()} ${NOMS_DES_MOIS[date.getMonth()]}`;
}
