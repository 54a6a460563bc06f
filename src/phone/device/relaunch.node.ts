export function onPeutRelancer(): boolean {
  return false;
}

export async function relancer(): Promise<boolean> {
  return false;
}
