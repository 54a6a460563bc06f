/** Nothing is drawn in a unit test. */
export function Photo(): null {
  return null;
}

export async function tailleDe(): Promise<null> {
  return null;
}
