export type EtapeDuPremierLancement = 'adresse' | 'code' | 'enLigne' | 'accords' | 'toi' | 'lectures' | 'rythme';

/** The ways through the first launch, step by step. */
export const CHEMINS_DU_PREMIER_LANCEMENT = {
  creer: ['adresse', 'code', 'enLigne', 'accords', 'toi', 'lectures', 'rythme'],
  sansAdresse: ['toi', 'lectures', 'rythme'],
  retrouver: ['adresse', 'code'],
} as const satisfies Record<string, readonly EtapeDuPremierLancement[]>;

export type CheminDuPremierLancement = keyof typeof CHEMINS_DU_PREMIER_LANCEMENT;

/** Before the first book. */
export const MOTS_DE_L_APPLICATION_VIDE = {
  titre: 'Ta bibliothèque attend son premier livre',
  phrase: 'Ce que tu liras laissera une trace ici.',
  ajouter: 'Ajouter un livre',
  importer: 'Importer une liste',
  passer: 'Passer',
} as const;

export const LE_PLUS_SIMPLE = 'Le plus simple : photographier son code-barres.';

export function bienvenue(prenom: string): string {
  const net = prenom.trim();
  return net === '' ? 'Bienvenue' : `Bienvenue, ${net}`;
}
