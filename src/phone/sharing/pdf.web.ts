/** A browser only opens its print window: it makes no file. */
export function estLa(): boolean {
  return false;
}

export async function imprimer(): Promise<string> {
  throw new Error('A browser makes no PDF file.');
}
