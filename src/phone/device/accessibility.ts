import type { RefObject } from 'react';
import { AccessibilityInfo, type Text, TextInput, type View } from 'react-native';

export function annoncer(texte: string): void {
  AccessibilityInfo.announceForAccessibility(texte);
}

export function lecteurDEcran(): Promise<boolean> {
  return AccessibilityInfo.isScreenReaderEnabled();
}

export function mouvementReduit(): Promise<boolean> {
  return AccessibilityInfo.isReduceMotionEnabled();
}

export function suivre(quoi: 'lecteur' | 'mouvement', onChange: (oui: boolean) => void): () => void {
  const ecoute = AccessibilityInfo.addEventListener(
    quoi === 'lecteur' ? 'screenReaderChanged' : 'reduceMotionChanged',
    onChange,
  );
  return () => ecoute.remove();
}

export function poserLeFocus(vue: RefObject<View | Text | null>): void {
  if (vue.current) AccessibilityInfo.sendAccessibilityEvent(vue.current, 'focus');
}

export function unChampALeFocus(): boolean {
  // React Native goes on naming a field that was left by its page.
  return Boolean(TextInput.State.currentlyFocusedInput()?.isConnected);
}

/** How long the reader wants what lasts this many milliseconds to stay. */
export function dureeVoulue(duree: number): Promise<number> {
  return AccessibilityInfo.getRecommendedTimeoutMillis(duree);
}

/** Only a browser shows the name of a page. */
export function nommerLaPage(_nom: string): void {}

/** For what moves the page as a field is left. In a browser the press that leaves it is not over yet. */
export function apresLAppui(faire: () => void): void {
  faire();
}

/** For a view whose controls give way to others, or are drawn in another place. A phone sees to it by itself. */
export function reprendreLeFocus(_vue: RefObject<View | null>): void {}

/** Keeps the place of the keyboard while a window is open; the answer gives it back. A phone sees to it by itself. */
export function retenirLeFocus(): () => void {
  return () => {};
}
