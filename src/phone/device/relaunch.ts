import { isRunningInExpoGo, reloadAppAsync } from 'expo';
import { noterLaRelance } from './activity';
import { imposer } from './appearance';

/** Expo Go has the function, and does nothing. */
export function onPeutRelancer(): boolean {
  return !isRunningInExpoGo() && typeof globalThis.expo?.reloadAppAsync === 'function';
}

/** When it works, it never answers. */
export async function relancer(): Promise<boolean> {
  if (!onPeutRelancer()) return false;
  try {
    // What was imposed outlives the scripts: they would take it for the phone's own colours.
    imposer('unspecified');
    noterLaRelance(true);
    await reloadAppAsync();
    // These scripts go on for a moment. What they did now would be taken for the reader's.
    return await new Promise<never>(() => {});
  } catch {
    noterLaRelance(false);
    return false;
  }
}
