import { createContext, useContext, useLayoutEffect, useState } from 'react';

/** What a view that is drawn to be captured still lacks: its pictures, a text that is being measured. */
export interface Attente {
  /** Counts one more thing as missing, until the answer is called. */
  retenir(): () => void;
  /** Resolves once nothing is missing and that has been drawn, or after so many milliseconds. */
  finie(auPlus: number): Promise<void>;
}

export function nouvelleAttente(): Attente {
  const temoins = new Set<() => void>();
  let manquants = 0;
  return {
    retenir() {
      manquants += 1;
      return () => {
        manquants -= 1;
        for (const temoin of temoins) temoin();
      };
    },
    finie: (auPlus) =>
      new Promise((repondre) => {
        const finir = () => {
          clearTimeout(delai);
          temoins.delete(regarder);
          repondre();
        };
        // A frame later, because what has just come may call for more: a photo is asked for once its size is known.
        const regarder = () => {
          if (manquants === 0) requestAnimationFrame(() => manquants === 0 && finir());
        };
        const delai = setTimeout(finir, auPlus);
        temoins.add(regarder);
        regarder();
      }),
  };
}

/** Null everywhere but in a view that is drawn to be captured. */
export const AttenteDeLaCapture = createContext<Attente | null>(null);

/** There, nothing fades in: the image would catch it halfway. */
export function useDansUneCapture(): boolean {
  return useContext(AttenteDeLaCapture) !== null;
}

/** A capture of the view around waits for as long as this is true. `PhotoAffichee` says so by itself. */
export function useManqueALaCapture(manque: boolean): void {
  const attente = useContext(AttenteDeLaCapture);
  useLayoutEffect(() => (manque ? attente?.retenir() : undefined), [manque, attente]);
}

/** The answer is to be called once the photo has loaded or failed. */
export function usePhotoAttendue(adresse: string): () => void {
  const capturee = useDansUneCapture();
  const [arrivee, setArrivee] = useState<string | null>(null);
  useManqueALaCapture(arrivee !== adresse);
  return () => capturee && setArrivee(adresse);
}
