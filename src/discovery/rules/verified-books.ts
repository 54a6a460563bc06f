import { SESSION_PERDUE } from '../../account/rules/login-words';
import { livresQuiRessemblent } from '../../adding/rules/duplicates';
import type { DecouverteVerifiee } from './catalogue-match';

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

/** What a proposed book is compared with: every book, wishes and departed ones too, and those that were set aside. */
export interface BibliothequeAComparer {
  livres: readonly { id: string; titre: string; auteurs: readonly string[]; envie: boolean; parti: boolean }[];
  ecartes: readonly LivreNomme[];
}

type LivreNomme = Pick<DecouverteVerifiee, 'titre' | 'auteur' | 'isbn'>;

export function etatDUneDecouverte(
  { titre, auteur, isbn }: LivreNomme,
  { livres, ecartes }: BibliothequeAComparer,
): 'ecarte' | 'chezToi' | 'envie' | 'nouveau' {
  const refuses = ecartes.map((ecarte) => ({ id: '', titre: ecarte.titre, auteurs: [ecarte.auteur] }));
  const parSonIsbn = isbn !== '' && ecartes.some((ecarte) => ecarte.isbn === isbn);
  if (parSonIsbn || livresQuiRessemblent({ titre, auteur }, refuses).length > 0) return 'ecarte';
  const semblables = livresQuiRessemblent({ titre, auteur }, livres);
  if (semblables.length === 0) return 'nouveau';
  return semblables.every(({ envie, parti }) => envie && !parti) ? 'envie' : 'chezToi';
}
