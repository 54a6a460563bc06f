import { reloadAppAsync } from 'expo';

export function peutRelancer(): boolean {
  return typeof globalThis.expo?.reloadAppAsync === 'function';
}

/** When it works, nothing after it runs. */
export async function relancer(): Promise<boolean> {
  if (!peutRelancer()) return false;
  try {
    await reloadAppAsync();
    return true;
  } catch {
    return false;
  }
}
