import { surDeuxChiffres } from '../../store/rules/dates';
import { borner } from '../../store/rules/numbers';
import type { EntreeDuCarnet } from '../../store/rules/records';
import { couperAuPlus, joindre, premiereEnMajuscule, quantite, surUneLigne } from '../../store/rules/texts';
import { dateDuCarnet, repereDeLaTrace } from './traces';

// Milliseconds.
export const DUREE_MAX_DE_LA_VOIX = 180_000;
/** From here on, the clock warns that the end is near. */
export const ALERTE_DE_LA_VOIX = 165_000;
/** A shorter take is discarded without asking: nothing was said yet. */
export const ANNULER_SANS_DEMANDER = 3000;

export const BARRES_DE_L_ONDE = 40;
/** Decibels of an empty bar; 0 is a full one. */
export const PLANCHER_DE_LA_VOIX = -60;

export const SON_INTROUVABLE = 'Son introuvable sur ce téléphone';
export const ETIQUETTE_PARTAGER_LE_SON = 'Partager le son';
export const TITRE_DE_LA_VOIX_EN_FOND = 'Une voix gardée';

/** A voice that can be played. */
export interface VoixAJouer {
  /** The address of its sound: one voice plays at a time, and this tells which. */
  cle: string;
  son: string;
  dureeSon: number;
  titre: string;
}

/** The one player of the app, in seconds. */
export interface EtatDeLaVoix {
  /** Null when no voice is loaded. */
  cle: string | null;
  joue: boolean;
  ici: number;
  duree: number;
}

/** What a finished recording hands over. */
export interface VoixGardee {
  son: string;
  dureeSon: number;
  onde: number[];
}

// ---------------------------------------------------------------------------
// The wave
// ---------------------------------------------------------------------------

/** A measured level as the height of a bar, from 0 to 1. */
export function hauteurDuNiveau(niveau: number | null | undefined): number {
  if (!Number.isFinite(niveau)) return 0;
  return borner(1 - niveau! / PLANCHER_DE_LA_VOIX, 0, 1);
}

/** Their mean, to the nearest hundredth. */
function moyenne(hauteurs: readonly number[]): number {
  const somme = hauteurs.reduce((total, hauteur) => total + hauteur, 0);
  return hauteurs.length === 0 ? 0 : Math.round((somme / hauteurs.length) * 100) / 100;
}

/** The wave that is stored with a voice: always `barres` heights, whatever its length. */
export function ondeDeLaVoix(niveaux: readonly number[] = [], barres = BARRES_DE_L_ONDE): number[] {
  const hauteurs = niveaux.map(hauteurDuNiveau);
  const total = Math.max(hauteurs.length, barres);
  const debutDe = (barre: number) => Math.floor((barre * total) / barres);
  return Array.from({ length: barres }, (_, barre) => moyenne(hauteurs.slice(debutDe(barre), debutDe(barre + 1))));
}

// ---------------------------------------------------------------------------
// Lengths
// ---------------------------------------------------------------------------

function secondesEntieres(millisecondes: number | null | undefined): number {
  return Math.max(0, Math.floor((millisecondes || 0) / 1000));
}

function enMinutes(secondes: number): [minutes: number, reste: number] {
  return [Math.floor(secondes / 60), secondes % 60];
}

/** "2:05" */
export function tempsDeLaVoix(millisecondes: number | null | undefined): string {
  const [minutes, reste] = enMinutes(secondesEntieres(millisecondes));
  return `${minutes}:${surDeuxChiffres(reste)}`;
}

/** "2 min 05", for a text that outlives the app: to the nearest second. */
export function tempsEcritDeLaVoix(millisecondes: number | null | undefined): string {
  const [minutes, reste] = enMinutes(Math.max(0, Math.round((millisecondes || 0) / 1000)));
  if (minutes === 0) return `${reste} s`;
  return reste === 0 ? `${minutes} min` : `${minutes} min ${surDeuxChiffres(reste)}`;
}

/** "2 minutes 5 secondes" */
export function tempsParleDeLaVoix(millisecondes: number | null | undefined): string {
  const [minutes, reste] = enMinutes(secondesEntieres(millisecondes));
  const enMots = minutes > 0 ? [quantite(minutes, 'minute')] : [];
  if (reste > 0 || minutes === 0) enMots.push(quantite(reste, 'seconde'));
  return enMots.join(' ');
}

// ---------------------------------------------------------------------------
// Outside the app
// ---------------------------------------------------------------------------

export function voixSurLEcranVerrouille(titre: string | null | undefined): { title: string; artist: string } {
  return { title: TITRE_DE_LA_VOIX_EN_FOND, artist: (titre ?? '').trim() || 'Pagelin' };
}

export type VoixAPartager = Partial<Pick<EntreeDuCarnet, 'dateCreation' | 'repere' | 'support'>> & {
  livre?: { titre?: string | null } | null;
};

const SIGNES_D_UN_NOM_DE_FICHIER = 100;

/** Without the signs that some system refuses in a file name. */
function pourUnNomDeFichier(texte: string): string {
  return surUneLigne(texte.replace(/[\\/:*?"<>|\p{Cc}]/gu, ' '));
}

/** "La Nuit des brumes · voix du 3 mars", without its extension. */
export function nomDuSonAPartager(trace: VoixAPartager, maintenant = new Date()): string {
  const date = dateDuCarnet(trace.dateCreation, maintenant);
  const voix = date ? `voix du ${date}` : 'voix';
  const titre = pourUnNomDeFichier(trace.livre?.titre ?? '');
  if (titre === '') return premiereEnMajuscule(voix);
  const place = SIGNES_D_UN_NOM_DE_FICHIER - voix.length - ' · '.length;
  return `${couperAuPlus(titre, place).trim()} · ${voix}`;
}

/** @public */
export function texteDuSonAPartager(trace: VoixAPartager): string {
  const sur = joindre([trace.livre?.titre, repereDeLaTrace(trace)]);
  return `Une voix${sur && ` sur ${sur}`}\nGardée dans Pagelin`;
}
