export const MOTS_DE_LA_PREMIERE_LECTURE = {
  surtitre: 'Ta première lecture',
  question: 'Et si on te proposait un premier livre ?',
  avantLesGouts: 'D’après ce que tu aimes lire : ',
  encart: 'Tes goûts partent vers le service IA. Le livre vient d’un catalogue de bibliothèque.',
  proposer: 'Me proposer un livre',
  pasMaintenant: 'Pas maintenant',
  garder: 'Garder en envie',
  fermer: 'Fermer',
  gardee: 'Gardé dans tes envies.',
  voir: 'Voir',
  rien: 'Aucun livre confirmé au catalogue cette fois. Tu peux redemander.',
} as const;
