import { reponseDuBanc } from '../bench';
import type { TexteReconnu } from './text-recognition';

/** A browser reads no text in a picture, unless a test says what stands there. */
export function estLa(): boolean {
  return reponseDuBanc('text-recognition') !== undefined;
}

export async function reconnaitre(): Promise<TexteReconnu> {
  return reponseDuBanc('text-recognition') ?? { blocks: [] };
}
