import type { ReactNode } from 'react';
import type { PressableProps } from 'react-native';
import { useAuteurDuJour } from '../people/day/author-job';
import { CeJourAVuNaitre } from '../people/day/CeJourAVuNaitre';
import type { AccueilLu } from './home-data';
import type { FicheDeLaPile } from './rules/section-order';
import { RubriqueDeLaPile } from './sections/RubriqueDeLaPile';

/** What a card puts on its one button. */
type GestesDeLaFiche = Pick<PressableProps, 'accessibilityActions' | 'onAccessibilityAction'> & {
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

/** Nothing until somebody born this day has been found. The encyclopedias aren't asked while the card is put away. */
export function useFicheDeLaNaissance(lu: AccueilLu, ouvrir: () => void): FicheDuJour | undefined {
  const choix = useAuteurDuJour(lu.maintenant, !lu.retirees.includes('auFil'));
  if (!choix) return undefined;
  return {
    ouvrir,
    dessiner: ({ onPress, ...gestes }) => (
      <CeJourAVuNaitre
        {...gestes}
        auteur={choix.auteur}
        chezToi={choix.chezToi !== null}
        maintenant={lu.maintenant}
        onOuvrir={onPress}
      />
    ),
  };
}

interface Proprietes {
  maintenant: Date;
  fiches: FichesDuJour;
  disponibles: readonly FicheDeLaPile[];
  onGlisse: (enCours: boolean) => void;
  onDisposer: () => void;
}

/** A press opens the card on top, and brings any other one there. */
export function LesFichesDuJour({ maintenant, fiches, disponibles, onGlisse, onDisposer }: Proprietes) {
  return (
    <RubriqueDeLaPile
      disponibles={disponibles}
      maintenant={maintenant}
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
