import { useRef } from 'react';
import type { View } from 'react-native';

/** Brings to the top of the view the part of a form that stops a save, as a keyboard may cover the rest. */
export function useFauteEnVue(allerA: (y: number) => void) {
  const formulaire = useRef<View>(null);
  const parties = useRef(new Map<string, View>());
  const amener = (partie: View) => {
    if (formulaire.current) partie.measureLayout(formulaire.current, (_, y) => allerA(y));
  };
  return {
    formulaire,
    partie: (cle: string) => (vue: View | null) => {
      if (vue) parties.current.set(cle, vue);
      else parties.current.delete(cle);
    },
    /** For a field that tells by itself what is missing. */
    amener,
    /** The first of these parts that is drawn, or else the beginning of the form. */
    montrer(...cles: string[]) {
      const partie = cles.map((cle) => parties.current.get(cle)).find((vue) => vue !== undefined);
      if (partie) amener(partie);
      else allerA(0);
    },
  };
}
