import { SESSION_PERDUE } from '../../account/rules/login-words';
/** Searches of the catalogues at one moment. */
export const RECHERCHES_EN_MEME_TEMPS = 3;

/** Why a request for books brought nothing. */
export const MESSAGES_DE_LA_DEMANDE = {
  reseau: 'Pas de réseau : ta phrase n’est pas partie.',
  delai: 'La recherche a pris trop de temps. Réessaie.',
  plafond: 'Assez de demandes pour aujourd’hui : reviens demain.',
  ia: 'La recherche n’a pas marché. Réessaie dans un instant.',
  reglage: 'Les propositions ne sont pas réglées sur ce téléphone.',
  session: SESSION_PERDUE,
  accord: 'Sans ton accord, rien ne part.',
  catalogue: 'Les catalogues n’ont pas répondu. Réessaie dans un instant.',
} as const;

export type RaisonDeLaDemande = keyof typeof MESSAGES_DE_LA_DEMANDE;

export function messageDeLaDemande(raison: string): string {
  return Object.hasOwn(MESSAGES_DE_LA_DEMANDE, raison)
    ? MESSAGES_DE_LA_DEMANDE[raison as RaisonDeLaDemande]
    : MESSAGES_DE_LA_DEMANDE.ia;
}
