/** The line above a proposed book or author, which says where the proposal starts from. */
export const MOTS_D_OU_CA_PART = {
  fil: 'À côté de tes livres',
  filPartage: 'À côté de mes livres',
  ceJour: 'Proche de ton univers',
  veine: 'Dans la veine de',
  recherche: 'D’après ta recherche',
  premiere: 'D’après ce que tu aimes lire',
  prime: 'Un livre primé',
} as const;

export const MOTS_DU_FIL = {
  titre: 'Au fil de tes livres',
  dansMesEnvies: 'Dans mes envies',
  leLivre: 'Le livre',
  informations: 'Informations',
  tonUniversCeMatin: 'Ton univers ce matin',
  piedDeLUnivers: 'D’après ta bibliothèque et ce que tu aimes lire. Refait chaque matin.',
  toutEcarte: 'Tu as tout écarté pour aujourd’hui.',
  demain: 'D’autres lectures t’attendent demain.',
} as const;

/** Of the author of the day. */
export function ligneDOuPartCeJour({ parLIA = false, chezToi = false } = {}): string {
  if (parLIA) return MOTS_D_OU_CA_PART.ceJour;
  return chezToi ? 'Dans ta bibliothèque' : 'À découvrir';
}
