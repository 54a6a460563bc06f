import { reponseDuBanc } from '../bench';

/** A browser has none, unless a test hands out the pages. */
export function estLa(): boolean {
  return reponseDuBanc('document-scanner') !== undefined;
}

export async function scanner(): Promise<string[]> {
  return [...(reponseDuBanc('document-scanner') ?? [])];
}
