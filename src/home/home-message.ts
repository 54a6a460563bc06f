import { type ComponentProps, useCallback, useState } from 'react';
import { ACCUEIL } from '../design/layout/home';
import type { MessageTemporaire } from '../design/pieces/messages';

export const ANNULER = 'Annuler';

export interface MessageDeLAccueil {
  texte: string;
  /** The button, and what it does. Left alone, the message just goes. */
  action?: string;
  faire?: () => void;
  /** Milliseconds. */
  duree?: number;
}

/** A new message takes the place of the one shown, and of its undo; null only takes it away. */
export type Dire = (message: MessageDeLAccueil | null) => void;

export function useMessageDeLAccueil(): [ComponentProps<typeof MessageTemporaire>, Dire] {
  const [message, dire] = useState<MessageDeLAccueil | null>(null);
  // Another function for another message, which then has its whole time.
  const onFini = useCallback(() => dire((montre) => (montre === message ? null : montre)), [message]);
  const onAction = () => {
    dire(null);
    message?.faire?.();
  };
  const { texte = '', action, duree } = message ?? {};
  return [{ visible: message !== null, texte, action, duree, bas: ACCUEIL.margeMessage, onFini, onAction }, dire];
}
