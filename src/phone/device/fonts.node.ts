/** Nothing is drawn in a unit test. */
export async function charger(): Promise<void> {}

export async function enBase64(): Promise<string> {
  return '';
}
