import { declareAbsent, reponseDuBanc } from '../bench';
import type { ReseauDuTelephone } from './network';

export function estLa(): boolean {
  return !declareAbsent('network');
}

export async function lire(): Promise<ReseauDuTelephone | null> {
  return reponseDuBanc('network') ?? null;
}
