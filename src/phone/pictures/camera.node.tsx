import type { Droit } from '../types';

export async function lireLeDroit(): Promise<Droit> {
  return 'refuse';
}

export async function demanderLeDroit(): Promise<Droit> {
  return 'refuse';
}

export function VueDeLaCamera(): null {
  return null;
}
