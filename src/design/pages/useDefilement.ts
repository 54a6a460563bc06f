import { useEffect, useRef, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/** Where the page is asked to scroll. */
export function useDefilement() {
  const attendue = useRef<string | null>(null);
  const [defilerA, setDefilerA] = useState<{ y: number } | null>(null);
  // Scrolled to once: a page drawn anew after the camera stays where it was.
  useEffect(() => {
    if (defilerA) setDefilerA(null);
  }, [defilerA]);
  return {
    defilerA,
    allerA: (y: number) => setDefilerA({ y }),
    /** Scrolls to a part that isn't drawn yet, as soon as it is. */
    attendre(partie: string) {
      attendue.current = partie;
    },
    poser:
      (partie: string) =>
      ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
        if (attendue.current !== partie) return;
        attendue.current = null;
        setDefilerA({ y: layout.y });
      },
  };
}
