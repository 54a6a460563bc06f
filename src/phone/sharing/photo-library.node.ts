export function estLa(): boolean {
  return false;
}

export async function demanderLeDroit(): Promise<boolean> {
  return false;
}

export async function ranger(): Promise<void> {
  throw new Error('No photo library in a unit test.');
}
