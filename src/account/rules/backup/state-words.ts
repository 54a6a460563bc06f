import type { EtatDuReseau } from '../../../online/rules/relay-answers';
import { joursEntre, lireLaDate, NOMS_DES_MOIS, surDeuxChiffres } from '../../../store/rules/dates';
import { enumerer, quantite } from '../../../store/rules/texts';
import { phraseDuSouci } from '../login-words';
import type { ComptesDesFichiersEnLigne } from './online-files';

/** The online backup as screens show it. */
export interface EtatDeLaSauvegarde {
  /** Changes that wait to leave. */
  enAttente: number;
  /** When the last complete backup ended; empty before the first. */
  derniere: string;
  reseau: EtatDuReseau;
  enCours: boolean;
  /** Null when photos and voices stay on the phone. */
  fichiers: ComptesDesFichiersEnLigne | null;
  /** Photos that wait to leave or to come back. */
  photos: number;
  voix: number;
  fichiersEnCours: boolean;
  attendLeWifi: boolean;
  /** The online space is full. */
  plein: boolean;
  /** The library was emptied here, and not yet online. */
  aVider: boolean;
}

export const MOTS_DE_LA_SAUVEGARDE = {
  retourAuProfil: 'Ton profil',
  carteApres: 'Mon compte',
  titreEnCours: 'Ta bibliothèque se met à l’abri',
  siTuFermes: 'Si tu fermes l’application, elle reprendra à la prochaine ouverture.',
  cEstFait: 'C’est fait',
  titreFait: 'Ta bibliothèque est à l’abri',
  ensuite: 'Ce que tu ajouteras ensuite suivra tout seul.',
  revenirAuxReglages: 'Revenir aux réglages',
  titreArretee: 'La sauvegarde s’est arrêtée en route',
  reessayer: 'Réessayer',
  aJour: 'À jour',
  adresse: 'Adresse',
  supprimerMonCompte: 'Supprimer mon compte',
  quand: 'Quand',
  apresChaqueChangement: 'Après chaque changement',
  aussiSansWifi: 'Aussi sans Wi-Fi',
  lesFichiersPesent: 'Les photos et les voix pèsent',
  espacePlein: 'Ton espace en ligne est plein. Tes nouvelles photos et tes nouvelles voix restent sur ce téléphone.',
  sauvegarderMaintenant: 'Sauvegarder maintenant',
  sauvegardeEnCours: 'Sauvegarde en cours…',
  enAttenteDuReseau: 'En attente du réseau',
  pasDeConnexion: 'Pas de connexion',
  aVider: 'Ancienne copie pas encore effacée',
} as const;

/** A count as a sentence tells it: whole, and never below nothing. */
export function entier(nombre: number | null | undefined): number {
  return Math.max(0, Math.round(nombre ?? 0) || 0);
}

/** "hier à 9:05". Empty when there is no date to tell. */
export function quandEnLigne(instant: string | null | undefined, maintenant: Date = new Date()): string {
  const date = lireLaDate(instant);
  if (!date) return '';
  const heure = `${date.getHours()}:${surDeuxChiffres(date.getMinutes())}`;
  switch (joursEntre(date, maintenant)) {
    case 0:
      return `${date.getHours() >= 18 ? 'ce soir' : 'aujourd’hui'} à ${heure}`;
    case 1:
      return `hier à ${heure}`;
    default:
      return `le ${date.getDate()} ${NOMS_DES_MOIS[date.getMonth()]} à ${heure}`;
  }
}

export interface ComptesALAbri {
  livres?: number;
  traces?: number;
  etageres?: number;
  photos?: number;
  voix?: number;
}

/** Those that are online. */
export function fichiersALAbri(fichiers: ComptesDesFichiersEnLigne | null): { photos: number; voix: number } {
  return { photos: fichiers?.photosEnLigne ?? 0, voix: fichiers?.voixEnLigne ?? 0 };
}

export function fichiersEnListe(photos: number, voix: number): string[] {
  return [...(photos > 0 ? [quantite(photos, 'photo')] : []), ...(voix > 0 ? [`${voix} voix`] : [])];
}

/** "12 livres, 3 traces et 1 étagère". */
export function ceQuiEstALAbri(comptes: ComptesALAbri): string {
  return enumerer([
    quantite(entier(comptes.livres), 'livre'),
    quantite(entier(comptes.traces), 'trace'),
    quantite(entier(comptes.etageres), 'étagère'),
    ...fichiersEnListe(entier(comptes.photos), entier(comptes.voix)),
  ]);
}

/** Whether the verb that follows `ceQuiEstALAbri` is a plural. */
export function plusieursSontALAbri({ livres, traces, etageres, photos, voix }: ComptesALAbri): boolean {
  return [livres, traces, etageres, photos, voix].reduce<number>((somme, nombre) => somme + entier(nombre), 0) > 1;
}

export function phraseDeLaSauvegardeFaite(comptes: ComptesALAbri): string {
  return `${ceQuiEstALAbri(comptes)} ${plusieursSontALAbri(comptes) ? 'sont gardés' : 'est gardé'} en ligne.`;
}

export function fichiersEnAttente(photos: number, voix: number): string {
  return fichiersEnListe(photos, voix).join(', ');
}

/** The online backup in one line. Up to date, it begins with "À jour · ". */
export function etatDeLaCarte(
  {
    enAttente = 0,
    derniere = '',
    reseau = 'inconnu',
    enCours = false,
    photos = 0,
    voix = 0,
    fichiersEnCours = false,
    attendLeWifi = false,
    plein = false,
    aVider = false,
  }: Partial<EtatDeLaSauvegarde>,
  maintenant: Date = new Date(),
): string {
  if (aVider) return MOTS_DE_LA_SAUVEGARDE.aVider;
  const quand = quandEnLigne(derniere, maintenant);
  const fichiers = fichiersEnAttente(photos, voix);
  const changements = enAttente > 0 ? quantite(enAttente, 'changement') : '';
  const liste = [changements, fichiers].filter(Boolean).join(', ');
  const { enAttenteDuReseau, pasDeConnexion, sauvegardeEnCours, aJour } = MOTS_DE_LA_SAUVEGARDE;

  if (reseau === 'sans-reseau') {
    if (liste) return `${enAttenteDuReseau} · ${liste}`;
    return quand ? `${pasDeConnexion} · dernière ${quand}` : pasDeConnexion;
  }
  if ((enCours && enAttente > 0) || (fichiersEnCours && fichiers && !plein)) return sauvegardeEnCours;
  if (changements) return `${liste} en attente`;
  if (!fichiers) return quand ? `${aJour} · ${quand}` : 'Pas encore à jour';
  if (plein) return `Espace en ligne plein · ${fichiers}`;
  return attendLeWifi ? `En attente du Wi-Fi · ${fichiers}` : `${fichiers} en attente`;
}

export interface ComptesDeLaPremiereSauvegarde {
  livres: number;
  livresPartis: number;
  traces: number;
  tracesParties: number;
  photos?: number;
  photosParties?: number;
  voix?: number;
  voixParties?: number;
}

export interface LigneDAvancement {
  etat: 'fait' | 'en-cours' | 'a-venir';
  texte: string;
}

function ligneDAvancement(tout: number, partis: number, singulier: string, pluriel: string): LigneDAvancement {
  const nom = tout > 1 ? pluriel : singulier;
  const fait = partis >= tout;
  if (fait || partis <= 0) return { etat: fait ? 'fait' : 'a-venir', texte: `${tout} ${nom}` };
  return { etat: 'en-cours', texte: `${partis} ${nom} sur ${tout}` };
}

/** The first backup, kind by kind. One line at most is under way, once all those above it are done. */
export function lignesDeLaPremiereSauvegarde(comptes: ComptesDeLaPremiereSauvegarde): LigneDAvancement[] {
  const { photos = 0, photosParties = 0, voix = 0, voixParties = 0 } = comptes;
  const lignes = [
    ligneDAvancement(comptes.livres, comptes.livresPartis, 'livre', 'livres'),
    ligneDAvancement(comptes.traces, comptes.tracesParties, 'trace', 'traces'),
    ...(photos > 0 ? [ligneDAvancement(photos, photosParties, 'photo', 'photos')] : []),
    ...(voix > 0 ? [ligneDAvancement(voix, voixParties, 'voix', 'voix')] : []),
  ];
  return lignes.map((ligne, rang) =>
    ligne.etat === 'en-cours' && lignes.slice(0, rang).some(({ etat }) => etat !== 'fait')
      ? { ...ligne, etat: 'a-venir' }
      : ligne,
  );
}

export function phraseDesFichiersQuiSuivront({
  photos = 0,
  voix = 0,
  attendLeWifi = false,
  plein = false,
}: Partial<EtatDeLaSauvegarde>): string {
  const fichiers = fichiersEnListe(photos, voix);
  if (fichiers.length === 0) return '';
  if (plein) return MOTS_DE_LA_SAUVEGARDE.espacePlein;
  const verbe = photos + voix > 1 ? 'partiront' : 'partira';
  return `${enumerer(fichiers)} ${verbe} ${attendLeWifi ? 'sur le Wi-Fi' : 'dès que possible'}.`;
}

/** How a backup that stopped goes on. */
export function phraseDeLaReprise(automatique = true): string {
  return automatique
    ? 'Rien n’est perdu : tout est encore sur ce téléphone. Elle reprendra toute seule au retour du réseau, ou tout de suite avec « Réessayer ».'
    : 'Rien n’est perdu : tout est encore sur ce téléphone. Elle reprendra avec « Réessayer », ou « Sauvegarder maintenant » dans Réglages.';
}

/** Why what waits did not leave. */
export function phraseDuNonEnvoi(raison: string, automatique = true): string {
  if (raison === 'reseau' && automatique) return 'Pas de réseau : tes changements partiront à son retour.';
  return phraseDuSouci(raison);
}
