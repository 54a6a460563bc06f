import { ecrire } from '../data/browser-storage';
import type { EtatDeLApp, Relever } from './app-state';

export function suivreLEtat(onEtat: (etat: EtatDeLApp) => void): () => void {
  const dire = () => onEtat(document.visibilityState === 'hidden' ? 'background' : 'active');
  document.addEventListener('visibilitychange', dire);
  return () => document.removeEventListener('visibilitychange', dire);
}

/**
 * Safari drops what it is given to store once a page has begun to leave, and an iPhone doesn't tell before. At once too:
 * the second of two reloads in a row would otherwise find nothing.
 */
export function deTempsEnTemps(relever: Relever): () => void {
  const toutRelever = () => relever({ entier: true });
  toutRelever();
  const minuterie = setInterval(() => relever({ entier: false }), 1000);
  const partir = () => {
    toutRelever();
    ecrire();
  };
  window.addEventListener('beforeunload', partir);
  return () => {
    clearInterval(minuterie);
    window.removeEventListener('beforeunload', partir);
  };
}
