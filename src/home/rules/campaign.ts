import { lireLeLieu } from '../../shelves/rules/places';
import { dateLisible, jourLocal } from '../../store/rules/dates';
import { MOBILISATION } from './campaign-data';

export const MOTS_DE_LA_MOBILISATION = {
  titre: 'Période de mobilisation',
  titreDeLaPage: 'Livres offerts',
  titreSurDeuxLignes: 'Période de\nmobilisation',
  fermer: 'Réduire',
  paragraphes: [
    'Pendant la mobilisation, des maisons d’édition indépendantes offrent des livres à lire en ligne. Merci à elles.',
    'On te conseille de les lire. Si un livre te plaît, garde-le en envie : tu pourras l’acheter chez un libraire.',
  ],
  lireEnLigne: 'Lire en ligne',
  garder: 'Garder',
  dansMesEnvies: 'Dans mes envies',
  texteDeLEnvie: 'Pour y revenir, ou l’acheter chez un libraire.',
  jeLeLis: 'Je le lis',
  texteDeJeLeLis: 'Il entre dans Mes livres, En cours, en Numérique.',
  annuler: 'Annuler',
  pasDeConnexion: 'Pas de connexion.',
  dansTesLivres: 'Dans tes livres',
  dansTesEnvies: 'Dans tes envies',
  commencer: 'Commencer maintenant',
  plusTard: 'Plus tard',
  apresLeTitre: ' est dans tes livres.',
  sousTitreApresJeLeLis: 'En cours, en Numérique.',
  seanceOuverteSur: 'Une séance est ouverte sur ',
  termineLaDabord: '. Termine-la d’abord.',
  terminerLaSeance: 'Terminer la séance',
  seanceDejaOuverte: 'Une séance est déjà en cours : arrête-la d’abord.',
} as const;

/** Until midnight on its last day, wherever the reader is. */
export function laMobilisationDure(maintenant = new Date()): boolean {
  return jourLocal(maintenant) <= MOBILISATION.fin;
}

/** "31 décembre" */
const DERNIER_JOUR = dateLisible(MOBILISATION.fin).replace(/ \d{4}$/, '');

export interface OffreDuLieu {
  dure: boolean;
  adresse: string;
  offert: string;
}

/** The offered book that the place of a wish leads to, if it does. */
export function offreDuLieu(lieu: unknown, maintenant = new Date()): OffreDuLieu | null {
  const lu = lireLeLieu(lieu);
  const livre = lu?.type === 'site' && MOBILISATION.livres.find(({ adresse }) => adresse === lu.adresse);
  if (!livre) return null;
  const offert = `Offert par ${livre.maison} jusqu’au ${DERNIER_JOUR}`;
  return { dure: laMobilisationDure(maintenant), adresse: livre.adresse, offert };
}
