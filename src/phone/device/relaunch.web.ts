export function onPeutRelancer(): boolean {
  return true;
}

export async function relancer(): Promise<boolean> {
  window.location.reload();
  return true;
}
