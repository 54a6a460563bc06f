import { declareAbsent } from '../bench';
import { DISQUE } from './memory-disk';

export function estLa(): boolean {
  return !declareAbsent('secrets');
}

export async function lire(cle: string): Promise<{ valeur: string | null } | null> {
  return { valeur: DISQUE.secrets.get(cle) ?? null };
}

export async function ecrire(cle: string, valeur: string): Promise<boolean> {
  DISQUE.secrets.set(cle, valeur);
  return true;
}

export async function effacer(cle: string): Promise<boolean> {
  DISQUE.secrets.delete(cle);
  return true;
}
