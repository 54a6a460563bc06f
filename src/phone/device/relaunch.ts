import { isRunningInExpoGo, reloadAppAsync } from 'expo';
import { noterLaRelance } from './activity';
import { imposer } from './appearance';

/** Expo Go has the function, and does nothing. */
export function onPeutRelancer(): boolean {
  return !isRunningInExpoGo() && typeof globalThis.expo?.reloadAppAsync === 'function';
}

/** When it works, nothing after it runs. */
export async function relancer(): Promise<boolean> {
  if (!onPeutRelancer()) return false;
  try {
    // What was imposed outlives the scripts: they would take it for the phone's own colours.
    imposer('unspecified');
    noterLaRelance(true);
    await reloadAppAsync();
    return true;
  } catch {
    noterLaRelance(false);
    return false;
  }
}
