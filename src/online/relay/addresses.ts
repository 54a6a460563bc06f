/**
 * The relay's root, scheme and host alone, as the build was given it in EXPO_PUBLIC_ADRESSE_DU_RELAIS.
 * Without one, or with one that isn't https, every online feature of ours is off.
 */
export const ADRESSE_DU_RELAIS = (process.env.EXPO_PUBLIC_ADRESSE_DU_RELAIS ?? '').replace(/\/+$/, '');

export const ADRESSE_DE_LA_CONNEXION = `${ADRESSE_DU_RELAIS}/connexion`;

/** The other AI doors stand beside it. */
export const PORTE_DES_COUVERTURES = `${ADRESSE_DU_RELAIS}/lire-couverture`;
