import type { ReactNode } from 'react';
import type { PressableProps } from 'react-native';
import type { AccueilLu } from './home-data';
import type { FicheDeLaPile } from './rules/section-order';
import { RubriqueDeLaPile } from './sections/RubriqueDeLaPile';

/** What a card puts on its one button. */
export type GestesDeLaFiche = Pick<PressableProps, 'accessibilityActions' | 'onAccessibilityAction'> & {
  onPress: () => void;
  onLongPress: () => void;
};

export interface FicheDuJour {
  /** Of the section while the card is on top, in place of its usual name. */
  titre?: string;
  ouvrir?: () => void;
  dessiner: (gestes: GestesDeLaFiche) => ReactNode;
}

/** The cards that have something to show today. */
export type FichesDuJour = Partial<Record<FicheDeLaPile, FicheDuJour>>;

interface Proprietes {
  lu: AccueilLu;
  fiches: FichesDuJour;
  disponibles: readonly FicheDeLaPile[];
  onGlisse: (enCours: boolean) => void;
  onDisposer: () => void;
}

/** A press opens the card on top, and brings any other one there. */
export function LesFichesDuJour({ lu, fiches, disponibles, onGlisse, onDisposer }: Proprietes) {
  return (
    <RubriqueDeLaPile
      disponibles={disponibles}
      maintenant={lu.maintenant}
      titres={{ decouverte: fiches.decouverte?.titre }}
      onGlisse={onGlisse}
      rendre={(cle, { dessus, passerDevant, actions, onAction }) => {
        const { dessiner, ouvrir } = fiches[cle]!;
        const onPress = () => (dessus ? ouvrir?.() : passerDevant());
        return dessiner({
          onPress,
          onLongPress: onDisposer,
          accessibilityActions: actions,
          onAccessibilityAction: (action) =>
            action.nativeEvent.actionName === 'activate' ? onPress() : onAction?.(action),
        });
      }}
    />
  );
}
