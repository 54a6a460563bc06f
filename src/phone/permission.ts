import { Platform } from 'react-native';
import type { Droit } from './types';

interface Reponse {
  granted: boolean;
  canAskAgain: boolean;
}

/**
 * Android tells a question that was dismissed with a tap beside it like one that it won't ask again. Asking once more
 * tells them apart: the dismissed question shows again, and a final no is answered out of sight.
 */
export async function poserLaQuestion<R extends Reponse>(question: () => Promise<R>): Promise<R> {
  const reponse = await question();
  return reponse.granted || reponse.canAskAgain ? reponse : question();
}

function enDroit({ granted, canAskAgain }: Reponse): Droit {
  if (granted) return 'donne';
  return canAskAgain ? 'demandable' : 'refuse';
}

/** A right that is also read without asking. On Android a final no may then be a dismissed question: it can be asked. */
export function suivreUnDroit(lire: () => Promise<Reponse>, question: () => Promise<Reponse>) {
  let enSuspens: Promise<Droit> | null = null;
  return {
    async lire(): Promise<Droit> {
      // A question that closes makes the app active, and its screens read the right before they have the answer. Only
      // a no waits for it: a question that goes away with the app's activity is never answered.
      const reponse = enSuspens;
      const droit = enDroit(await lire());
      return droit === 'refuse' && Platform.OS === 'android' ? (reponse ?? 'demandable') : droit;
    },
    demander(): Promise<Droit> {
      enSuspens = poserLaQuestion(question)
        .then(enDroit)
        .finally(() => {
          enSuspens = null;
        });
      return enSuspens;
    },
  };
}
