export const MOTS_DE_L_ECHEC = {
  ecriture: 'Ça n’a pas pu être enregistré. Vérifie qu’il reste de la place sur ton téléphone, puis réessaie.',
  refus: 'Ça n’a pas pu être enregistré.',
  sansPlace:
    'Ce navigateur n’a plus de place : tes derniers changements ne sont pas encore gardés. Libère de la place avant de fermer la page.',
} as const;
