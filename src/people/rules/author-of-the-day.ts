/** A longer sentence about the author is dropped. */
export const SIGNES_DE_LA_PHRASE_DU_JOUR = 110;

/** How much the relay is told before it chooses: persons born that day, then the reader's authors. */
export const CANDIDATS_POUR_LE_CHOIX_AU_PLUS = 30;
export const AUTEURS_POUR_LE_CHOIX_AU_PLUS = 300;

/** The reader's authors by what they think of them, in the order in which they are sent. */
export const GROUPES_DES_AUTEURS_DU_JOUR = ['aimes', 'lus', 'attendent', 'misDeCote'] as const;

export type GroupeDesAuteursDuJour = (typeof GROUPES_DES_AUTEURS_DU_JOUR)[number];

/** An author met in several groups stays in the first of these: a book set aside says more than one that waits. */
export const PREFERENCE_DES_GROUPES: readonly GroupeDesAuteursDuJour[] = ['aimes', 'lus', 'misDeCote', 'attendent'];
