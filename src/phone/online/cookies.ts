import { type TurboModule, TurboModuleRegistry } from 'react-native';

interface Reseau extends TurboModule {
  clearCookies(fait: (ily: boolean) => void): void;
}

/**
 * Deletes the cookies that came with pictures, whose requests can't refuse them. It starts a browser's engine: not to be
 * called while a page opens.
 */
export function effacerLesCookies(): void {
  TurboModuleRegistry.get<Reseau>('Networking')?.clearCookies(() => {});
}
