/**
 * The relay's root, scheme and host alone. A build takes another one from EXPO_PUBLIC_ADRESSE_DU_RELAIS;
 * an empty one, or one that isn't https, turns every online feature of ours off.
 */
export const ADRESSE_DU_RELAIS = (
  process.env.EXPO_PUBLIC_ADRESSE_DU_RELAIS ?? 'https://relais.pagelin.example'
).replace(/\/+$/, '');

export const ADRESSE_DE_LA_CONNEXION = `${ADRESSE_DU_RELAIS}/connexion`;

/** The other AI doors stand beside it. */
export const PORTE_DES_COUVERTURES = `${ADRESSE_DU_RELAIS}/lire-couverture`;
