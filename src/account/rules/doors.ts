/** Whether an account may be proposed to a reader who didn't ask for one. */
export const L_INSCRIPTION_EST_OUVERTE: boolean = false;

export const MOTS_DE_LA_PORTE = {
  pourquoi:
    'Elle s’appuie sur un service en ligne, réservé à la version complète : ta bibliothèque gardée à l’abri avec ton adresse e-mail. Une minute, sans mot de passe.',
  reste: 'Tout le reste marche sans compte, comme aujourd’hui.',
  pasMaintenant: 'Pas maintenant',
  garder: 'Garder à l’abri',
  revenir: 'Continuer',
} as const;

export const MOTS_DU_DIXIEME_LIVRE = {
  titre: 'Dix livres, et quelques traces',
  phrase: 'Ils ne sont que sur ce téléphone. Avec un compte, ils te suivent.',
  garder: 'Garder à l’abri',
  pasMaintenant: 'Pas maintenant',
} as const;

export function titreDeLaPorte(nom = ''): string {
  return `${nom.trim() || 'Cette fonction'} a besoin de ta sauvegarde en ligne`;
}

/** The one time an account is proposed: with ten books, there is something to lose. */
export function leDixiemeLivreSeDit({
  ouverte = L_INSCRIPTION_EST_OUVERTE,
  connexionPossible,
  connectee,
  dejaVue,
  livres,
}: {
  ouverte?: boolean;
  connexionPossible: boolean;
  connectee: boolean;
  dejaVue: boolean;
  /** Without the wishes. */
  livres: number;
}): boolean {
  return ouverte && connexionPossible && !connectee && !dejaVue && livres === 10;
}
