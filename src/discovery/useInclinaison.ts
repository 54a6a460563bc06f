import { useEffect, useRef, useState } from 'react';
import { Animated } from 'react-native';
import { glisser, useMouvementReduit } from '../design/controls/motion';

/** Quadratic easings, as Bézier curves. */
export const COURBES = { freine: [0.5, 1, 0.89, 1], douce: [0.45, 0, 0.55, 1] } as const;

/** The quill tilts about its nib like a pen, and comes back; only then does the touch act. */
export function useInclinaison({ angle, duree, pointe }: { angle: number; duree: number; pointe: string }) {
  const reduit = useMouvementReduit();
  const penche = useRef(false);
  const [pente] = useState(() => new Animated.Value(0));
  const [rotate] = useState(() => pente.interpolate({ inputRange: [0, 1], outputRange: ['0deg', `${angle}deg`] }));
  // A page that is left meanwhile opens nothing.
  const partie = useRef(false);
  useEffect(() => {
    partie.current = false;
    return () => {
      partie.current = true;
    };
  }, []);
  return {
    inclinaison: { transformOrigin: pointe, transform: [{ rotate }] },
    /** A touch during the tilt is ignored. */
    incliner(ensuite: () => void): void {
      if (reduit) ensuite();
      if (reduit || penche.current) return;
      penche.current = true;
      const allerRetour = [glisser(pente, 1, duree / 2, COURBES.freine), glisser(pente, 0, duree / 2, COURBES.douce)];
      Animated.sequence(allerRetour).start(() => {
        penche.current = false;
        if (!partie.current) ensuite();
      });
    },
  };
}
