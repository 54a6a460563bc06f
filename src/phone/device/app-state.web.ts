import { ecrireSansAttendre } from '../data/browser-storage';
import type { EtatDeLApp, Relever } from './app-state';

export function suivreLEtat(onEtat: (etat: EtatDeLApp) => void): () => void {
  const dire = () => onEtat(document.visibilityState === 'hidden' ? 'background' : 'active');
  document.addEventListener('visibilitychange', dire);
  return () => document.removeEventListener('visibilitychange', dire);
}

/** In milliseconds. A page that has answered for so long isn't broken by what it was given back. */
const BONNE_SANTE = 15_000;
/** One could be a browser that was closed while it opened the app, and the reader's words are worth another try. */
const GELS_PERMIS = 3;
const OUVERTURES = 'pagelin.ouvertures';

function compterLesOuvertures(): number {
  try {
    const precedentes = Number(localStorage.getItem(OUVERTURES));
    localStorage.setItem(OUVERTURES, String(precedentes + 1));
    // A page that is frozen hears nothing of all this.
    const repondre = () => localStorage.removeItem(OUVERTURES);
    setTimeout(repondre, BONNE_SANTE);
    for (const depart of ['pagehide', 'visibilitychange']) window.addEventListener(depart, repondre);
    return precedentes;
  } catch {
    // Some browsers refuse this storage alone.
    return 0;
  }
}

/**
 * A draft that freezes its page as it opens also keeps the browser from storing that it was taken. So the launches that
 * never answered are counted, before anything is drawn and where a browser writes at once.
 */
const geleeChaqueFois = compterLesOuvertures() >= GELS_PERMIS;

export const lesReprisesGelentLApp = () => geleeChaqueFois;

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
    ecrireSansAttendre();
  };
  window.addEventListener('beforeunload', partir);
  return () => {
    clearInterval(minuterie);
    window.removeEventListener('beforeunload', partir);
  };
}
