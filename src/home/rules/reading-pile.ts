/** Where the book in front of the pile comes from, with its icon. */
export const ORIGINES_DANS_LA_PILE = {
  aLire: { icone: 'alire', texte: 'Dans tes livres · À lire' },
  aReprendre: { icone: 'reprendre', texte: 'Dans tes livres · À reprendre' },
  envie: { icone: 'envies', texte: 'Dans tes envies' },
} as const;

export const MOTS_DE_LA_PILE = {
  precedent: 'Livre précédent',
  suivant: 'Livre suivant',
} as const;
