import type { EtatDeLApp } from './app-state';

export function suivreLEtat(onEtat: (etat: EtatDeLApp) => void): () => void {
  const dire = () => onEtat(document.visibilityState === 'hidden' ? 'background' : 'active');
  document.addEventListener('visibilitychange', dire);
  return () => document.removeEventListener('visibilitychange', dire);
}
