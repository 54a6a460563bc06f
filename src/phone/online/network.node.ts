import { declareAbsent, reponseDuBanc } from '../bench';
import type { EtatDuReseau } from './network';

export function estLa(): boolean {
  return !declareAbsent('network');
}

export async function lire(): Promise<EtatDuReseau | null> {
  return reponseDuBanc('network') ?? null;
}
