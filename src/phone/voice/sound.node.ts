import type { Droit } from '../types';
import type { Lecteur, Magneto } from './tape';

/** Node neither records nor plays. */
export function estLa(): boolean {
  return false;
}

export async function lireLeDroit(): Promise<Droit> {
  return 'refuse';
}

export async function demanderLeDroit(): Promise<Droit> {
  return 'refuse';
}

export async function reglerLeSon(): Promise<void> {}

export function nouveauMagneto(): Magneto {
  throw new Error('No microphone in a unit test.');
}

export function nouveauLecteur(): Lecteur {
  throw new Error('No sound in a unit test.');
}
