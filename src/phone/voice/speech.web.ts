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
  const { installees = ['fr-FR'], connues = installees } = reponseDuBanc('speech') ?? {};
  return { installees: [...installees], connues: [...connues] };
}

export function peutTelecharger(): boolean {
  return estLa();
}

export async function telecharger(langue: string): Promise<{ etat: string; message: string }> {
  const banc = reponseDuBanc('speech');
  const { installees, connues } = await langues();
  if (!banc || !connues.includes(langue)) throw new Error('No speech model for this language.');
  banc.installees = [...installees, langue];
  return { etat: 'download_success', message: '' };
}

export async function demanderLeDroit(): Promise<boolean> {
  return estLa() && !reponseDuBanc('speech')?.refusee;
}

const ENTRE_DEUX_REGARDS = 20;

export function transcrire(_demande: Demande, suivi: Suivi): Transcription {
  const regard = setInterval(() => {
    const { morceaux = [], erreur, retenue } = reponseDuBanc('speech') ?? { erreur: 'service-not-allowed' };
    if (retenue) return;
    clearInterval(regard);
    for (const morceau of morceaux) suivi.onTexte(morceau, true);
    if (erreur) suivi.onErreur(erreur, '');
    suivi.onFin();
  }, ENTRE_DEUX_REGARDS);
  return {
    interrompre() {
      clearInterval(regard);
      suivi.onErreur('aborted', '');
    },
    lacher: () => clearInterval(regard),
  };
}
