import { AppState } from 'react-native';

export type EtatDeLApp = 'active' | 'inactive' | 'background';

/** The camera, the picture picker and the share sheet also put the app in the background on Android. */
export function suivreLEtat(onEtat: (etat: EtatDeLApp) => void): () => void {
  const ecoute = AppState.addEventListener('change', (etat) => {
    if (etat === 'active' || etat === 'inactive' || etat === 'background') onEtat(etat);
  });
  return () => ecoute.remove();
}

/** What a launch gives back is off a phone's disk before it is drawn: it can't freeze the next one. */
export const lesReprisesGelentLApp = () => false;

/** Writes down what the reader has begun. `entier`: even what takes long, for nobody waits for an answer. */
export type Relever = (options: { entier: boolean }) => void;

/**
 * While the app is in front. A launch writes nothing at first: a draft that ends the app would otherwise end every
 * launch.
 */
export function deTempsEnTemps(relever: Relever): () => void {
  const minuterie = setInterval(() => relever({ entier: false }), 15_000);
  return () => clearInterval(minuterie);
}
