import type { RefObject } from 'react';
import type { Text, View } from 'react-native';
import { garderPourLeBanc, reponseDuBanc } from '../bench';

const MOINS_DE_MOUVEMENT = '(prefers-reduced-motion: reduce)';

let region: HTMLElement | null = null;

/** In a closed root: whoever looks for a sentence in the page finds the one on screen, not its echo. */
function regionParlee(): HTMLElement {
  if (region?.isConnected) return region;
  const hote = document.body.appendChild(document.createElement('div'));
  hote.style.cssText = 'position:fixed;width:1px;height:1px;overflow:hidden;clip-path:inset(50%);pointer-events:none';
  region = hote.attachShadow({ mode: 'closed' }).appendChild(document.createElement('div'));
  region.setAttribute('aria-live', 'polite');
  return region;
}

export function annoncer(texte: string): void {
  garderPourLeBanc('accessibility', texte);
  const ici = regionParlee();
  // Emptied first, or a sentence said twice in a row would be read once.
  ici.textContent = '';
  setTimeout(() => {
    ici.textContent = texte;
  }, 50);
}

/** A browser doesn't tell, and long messages would wait for a reader who isn't there. */
export async function lecteurDEcran(): Promise<boolean> {
  return reponseDuBanc('accessibility')?.lecteur ?? false;
}

export async function mouvementReduit(): Promise<boolean> {
  return reponseDuBanc('accessibility')?.mouvement ?? window.matchMedia(MOINS_DE_MOUVEMENT).matches;
}

export function suivre(quoi: 'lecteur' | 'mouvement', onChange: (oui: boolean) => void): () => void {
  if (quoi === 'lecteur') return () => {};
  const reglage = window.matchMedia(MOINS_DE_MOUVEMENT);
  const dire = () => onChange(reglage.matches);
  reglage.addEventListener('change', dire);
  return () => reglage.removeEventListener('change', dire);
}

/** A view of the app is an element of the page, which takes the focus only once it is told that it may. */
export function poserLeFocus(vue: RefObject<View | Text | null>): void {
  const element = vue.current as unknown as HTMLElement | null;
  if (!element) return;
  if (element.tabIndex < 0) element.tabIndex = -1;
  element.focus({ preventScroll: true });
}

export function unChampALeFocus(): boolean {
  return document.activeElement?.matches('input, textarea') ?? false;
}

/** A browser doesn't tell. */
export async function dureeVoulue(duree: number): Promise<number> {
  return duree;
}

export function nommerLaPage(nom: string): void {
  document.title = `${nom} · Pagelin`;
}

let appuie = false;
for (const geste of ['mousedown', 'mouseup']) {
  window.addEventListener(geste, () => (appuie = geste === 'mousedown'), true);
}

/** Between the two halves of a press nothing may move: the button under the mouse would not get it. */
export function apresLAppui(faire: () => void): void {
  if (appuie) window.addEventListener('mouseup', faire, { capture: true, once: true });
  else faire();
}

let dernierFocus: EventTarget | null = null;
window.addEventListener('focusin', ({ target }) => (dernierFocus = target));

/** What leaves the page takes the focus with it: the keyboard then goes on from the first control of the view. */
export function reprendreLeFocus(vue: RefObject<View | null>): void {
  const perdu = document.activeElement === document.body && dernierFocus instanceof Node && !dernierFocus.isConnected;
  if (!perdu) return;
  const commandes = (vue.current as unknown as HTMLElement).querySelectorAll<HTMLElement>(
    'button:enabled, [role][tabindex="0"]',
  );
  commandes[0]?.focus({ preventScroll: true });
}

export function retenirLeFocus(): () => void {
  const place = document.activeElement;
  return () => {
    if (place instanceof HTMLElement && place.isConnected) place.focus({ preventScroll: true });
  };
}
