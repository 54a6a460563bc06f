/*
 * Keeps secrets in a map of the in-memory disk, behind the same four calls as the phone's half.
 */
import { declareAbsent } from '../bench';
import { DISQUE } from './memory-disk';

export function estLa(): boolean {
  return !declareAbsent('secrets');
}

export async function lire(cle: string): Promise<{ valeur: string | null } | null> {
  return { valeur: DISQUE.secrets.get(cle) ?? null };
}

function tenter(faire: () => unknown): boolean {
  try {
    faire();
    return true;
  } catch {
    return false;
  }
}

export const ecrire = async (cle: string, valeur: string): Promise<boolean> =>
  tenter(() => DISQUE.secrets.set(cle, valeur));

/**
 * Also true when there was no such key: only a throw counts as a failure.
 */
export const effacer = async (cle: string): Promise<boolean> => tenter(() => DISQUE.secrets.delete(cle));
