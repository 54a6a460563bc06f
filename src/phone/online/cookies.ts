import { type TurboModule, TurboModuleRegistry } from 'react-native';

interface Reseau extends TurboModule {
  clearCookies(fait: (ily: boolean) => void): void;
}

/**
 * Those that came with pictures, which no request can refuse. It starts a browser's engine, so not while a page is
 * being opened.
 */
export function effacerLesCookies(): void {
  TurboModuleRegistry.get<Reseau>('Networking')?.clearCookies(() => {});
}
