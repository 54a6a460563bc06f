/** What the home page and the widget have to show, the most pressing first. */
export const ETATS_DU_WIDGET = ['seance', 'lecture', 'pile', 'envies'] as const;

/** For a library that never held a book. */
export const MOTS_DU_PREMIER_LIVRE = {
  phrase: 'Ta bibliothèque commence ici.',
  sousPhrase: 'Le reste viendra.',
  bouton: 'Ajouter mon premier livre',
} as const;
