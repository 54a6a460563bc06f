import { AppState } from 'react-native';

export type EtatDeLApp = 'active' | 'inactive' | 'background';

/** The camera, the picture picker and the share sheet also put the app in the background on Android. */
export function suivreLEtat(onEtat: (etat: EtatDeLApp) => void): () => void {
  const ecoute = AppState.addEventListener('change', (etat) => {
    if (etat === 'active' || etat === 'inactive' || etat === 'background') onEtat(etat);
  });
  return () => ecoute.remove();
}
