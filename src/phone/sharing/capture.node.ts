/** Nothing is drawn in a unit test. */
export function estLa(): boolean {
  return false;
}

export async function capturer(): Promise<string> {
  throw new Error('No views in a unit test.');
}
