/** Where readers reach us. */
export const ADRESSE_POUR_NOUS_ECRIRE = 'bonjour@pagelin.example';
