import { reponseDuBanc } from '../bench';
import type { Position } from './position';

export function estLa(): boolean {
  return reponseDuBanc('position') !== undefined;
}

export async function demanderLeDroit(): Promise<boolean> {
  return estLa();
}

export async function derniere(): Promise<Position | null> {
  return null;
}

export async function courante(): Promise<Position | null> {
  return reponseDuBanc('position') ?? null;
}
