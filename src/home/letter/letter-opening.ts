import { useEffect, useState } from 'react';
import { Animated, Easing } from 'react-native';
import { LETTRE } from '../../design/layout/letter-and-campaign';

/** In their order: a letter never goes back to an earlier one. */
export const PHASES_DE_LA_LETTRE = { fermee: 0, ouvre: 1, sort: 2, posee: 3, partie: 4 } as const;

const { fermee, ouvre, sort, posee, partie } = PHASES_DE_LA_LETTRE;
const { temps } = LETTRE;
const RALENTIT = Easing.out(Easing.quad);
const GLISSE = Easing.bezier(...LETTRE.courbe);

const MOUVEMENTS = {
  sceau: { delay: 0, duration: temps.sceau, easing: RALENTIT },
  rabat: { delay: temps.apresLeSceau, duration: temps.rabat, easing: RALENTIT },
  descente: { delay: temps.sortie, duration: temps.descente, easing: GLISSE },
  pose: { delay: temps.posee, duration: temps.descente, easing: GLISSE },
  actions: { delay: temps.posee, duration: temps.actions, easing: RALENTIT },
};

type Mouvement = keyof typeof MOUVEMENTS;

const NOMS = Object.keys(MOUVEMENTS) as Mouvement[];

export interface TemoinsDeLaLettre {
  onOuvre: () => void;
  onFermer: () => void;
  /** The letter has faded out. */
  onFermee: () => void;
}

/** The letter's phase, and how far each of its movements has come. They change heights: the display side can't run them. */
export function useOuvertureDeLaLettre(reduit: boolean, { onOuvre, onFermer, onFermee }: TemoinsDeLaLettre) {
  const [phase, setPhase] = useState<number>(fermee);
  const [opacite] = useState(() => new Animated.Value(1));
  const [progres] = useState(
    () => Object.fromEntries(NOMS.map((nom) => [nom, new Animated.Value(0)])) as Record<Mouvement, Animated.Value>,
  );

  const sOuvre = phase === ouvre || phase === sort;
  useEffect(() => {
    if (!sOuvre) return;
    const minuteries = [setTimeout(() => setPhase(sort), temps.sortie), setTimeout(() => setPhase(posee), temps.posee)];
    return () => minuteries.forEach(clearTimeout);
  }, [sOuvre]);

  function ouvrir(): void {
    if (phase !== fermee) return;
    onOuvre();
    setPhase(reduit ? posee : ouvre);
    for (const nom of NOMS) {
      if (reduit) progres[nom].setValue(1);
      else Animated.timing(progres[nom], { ...MOUVEMENTS[nom], toValue: 1, useNativeDriver: false }).start();
    }
  }

  function fermer(): void {
    if (phase !== posee) return;
    setPhase(partie);
    onFermer();
    Animated.timing(opacite, { toValue: 0, duration: temps.fermer, useNativeDriver: false }).start(() => onFermee());
  }

  return { phase, progres, opacite, ouvrir, fermer };
}
