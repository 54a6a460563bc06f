export const PHRASE_DE_TES_ACCORDS = 'Ce que tu autorises à quitter ce téléphone, et qui le reçoit.';

export const REGLAGE_DE_CE_JOUR_A_VU_NAITRE = 'Ce jour a vu naître';

/** Under the switch of the births of the day. */
export const AIDE_DE_CE_JOUR_A_VU_NAITRE =
  'Le nom de tes auteurs nés ce jour-là part chez Wikipédia. Éteint, la rubrique part de l’accueil.';

/** The step of a new account where the reader decides. */
export const MOTS_DES_ACCORDS_A_LA_CREATION = {
  surtitre: 'Créer ma bibliothèque',
  titre: 'Ce que tu autorises',
  note: 'Tu pourras changer d’avis dans Réglages, Ce que tu autorises.',
  continuer: 'Continuer',
  passer: 'Passer',
} as const;
