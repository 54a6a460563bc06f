export type EtapeDuPremierLancement = 'adresse' | 'code' | 'enLigne' | 'accords' | 'toi' | 'lectures' | 'rythme';

/** The ways through the first launch, step by step. */
export const CHEMINS_DU_PREMIER_LANCEMENT = {
  creer: ['adresse', 'code', 'enLigne', 'accords', 'toi', 'lectures', 'rythme'],
  sansAdresse: ['toi', 'lectures', 'rythme'],
  retrouver: ['adresse', 'code'],
} as const satisfies Record<string, readonly EtapeDuPremierLancement[]>;

export type CheminDuPremierLancement = keyof typeof CHEMINS_DU_PREMIER_LANCEMENT;
