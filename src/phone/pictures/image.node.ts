import type { ImageRefaite } from './image';

/** Node has nothing that opens a picture. */
export function estLa(): boolean {
  return false;
}

export async function refaire(): Promise<ImageRefaite> {
  throw new Error('No pictures in a unit test.');
}
