import { FeuilleConfirmation, QuitterSansEnregistrer } from '../../design/controls/sheets';
import type { TypeDeTrace } from '../../store/rules/records';
import { phraseDeQuitterLaPage } from '../rules/editor';

const MOTS = { question: 'Quitter sans enregistrer ?', continuer: 'Continuer', effacer: 'Effacer' } as const;

interface Proprietes {
  visible: boolean;
  type: TypeDeTrace;
  /** Of the book. */
  titre?: string;
  /** The trace is stored: only its changes would go. */
  modification?: boolean;
  onQuitter: () => void;
  onRester: () => void;
}

export function QuitterLaTrace({ visible, onQuitter, onRester, ...trace }: Proprietes) {
  const question = { visible, consequence: phraseDeQuitterLaPage(trace), libelleAnnuler: MOTS.continuer };
  if (trace.modification) return <QuitterSansEnregistrer {...question} onQuitter={onQuitter} onRester={onRester} />;
  return (
    <FeuilleConfirmation
      {...question}
      question={MOTS.question}
      libelleAction={MOTS.effacer}
      picto="effacerLaTrace"
      onConfirmer={onQuitter}
      onAnnuler={onRester}
    />
  );
}
