/*
 * Answers the app's accessibility calls without a screen: announcements go to the bench, which may
 * also set the reader and reduced motion, both otherwise false.
 */
import { garderPourLeBanc, reponseDuBanc } from '../bench';

export function annoncer(texte: string): void {
  garderPourLeBanc('accessibility', texte);
}

export async function lecteurDEcran(): Promise<boolean> {
  return reponseDuBanc('accessibility')?.lecteur ?? false;
}

export async function mouvementReduit(): Promise<boolean> {
  return reponseDuBanc('accessibility')?.mouvement ?? false;
}

export function suivre(): () => void {
  // Nothing is followed, but callers still get a function to stop with.
  return () => {};
}

export function poserLeFocus(): void {}

export function unChampALeFocus(): boolean {
  return false;
}

export async function dureeVoulue(duree: number): Promise<number> {
  return duree;
}

export function nommerLaPage(): void {}

export function apresLAppui(faire: () => void): void {
  // No press can be under way here, so nothing waits.
  faire();
}

export function reprendreLeFocus(): void {}

export function retenirLeFocus(): () => void {
  return () => {};
}
