import { BackHandler } from 'react-native';

/** The action attached last is asked first; answering yes keeps the press from the others and from the system. */
export function ecouterLeRetour(action: () => boolean): () => void {
  const ecoute = BackHandler.addEventListener('hardwareBackPress', action);
  return () => ecoute.remove();
}
