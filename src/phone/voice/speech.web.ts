import { reponseDuBanc } from '../bench';
import type { Demande, Suivi, Transcription } from './speech';

/** The recogniser of a browser reads no sound file: there is one only when a test says what the voices tell. */
export function estLa(): boolean {
  return reponseDuBanc('speech') !== undefined;
}

export function surLeTelephone(): boolean | null {
  return estLa();
}

export function reconnaissanceDisponible(): boolean {
  return estLa();
}

export function serviceParDefaut(): string {
  return '';
}

export function tousLesServices(): string[] {
  return [];
}

export async function langues(): Promise<{ installees: string[]; connues: string[] }> {
  return { installees: ['fr-FR'], connues: ['fr-FR'] };
}

export function peutTelecharger(): boolean {
  return false;
}

export async function telecharger(): Promise<{ etat: string; message: string }> {
  throw new Error('A browser downloads no speech model.');
}

export async function demanderLeDroit(): Promise<boolean> {
  return estLa();
}

export function transcrire(_demande: Demande, suivi: Suivi): Transcription {
  const { texte, erreur, duree } = reponseDuBanc('speech') ?? { erreur: 'service-not-allowed' };
  const minuterie = setTimeout(() => {
    if (texte) suivi.onTexte(texte, true);
    if (erreur) suivi.onErreur(erreur, '');
    suivi.onFin();
  }, duree ?? 0);
  return {
    interrompre() {
      clearTimeout(minuterie);
      suivi.onErreur('aborted', '');
    },
    lacher: () => clearTimeout(minuterie),
  };
}
