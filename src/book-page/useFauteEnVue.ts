import { useRef } from 'react';
import type { View } from 'react-native';
import { type Fautes, premiereFaute } from '../store/rules/forms';

/**
 * Brings to the top of the view what stops a save, as a keyboard may cover the rest: the beginning of the form, the field
 * of an edition, or an edition that shows no fields because it is to go.
 */
export function useFauteEnVue(allerA: (y: number) => void) {
  const formulaire = useRef<View>(null);
  const parties = useRef(new Map<string, View>());
  const trouver = (cle: string, suite: (y: number) => void) => {
    const partie = parties.current.get(cle);
    if (partie && formulaire.current) partie.measureLayout(formulaire.current, (_, y) => suite(y));
    else suite(0);
  };
  return {
    formulaire,
    /** For an edition by its id, and for a field by the key of its fault. */
    partie: (cle: string) => (vue: View | null) => {
      if (vue) parties.current.set(cle, vue);
      else parties.current.delete(cle);
    },
    /** For a field that tells by itself what is missing. */
    amener(champ: View) {
      if (formulaire.current) champ.measureLayout(formulaire.current, (_, y) => allerA(y));
    },
    montrer(fautes: Fautes, editionIds: readonly string[]) {
      const edition = premiereFaute(fautes, editionIds) ?? '';
      const champ = Object.keys(fautes).find((cle) => cle.startsWith(`${edition}:`)) ?? '';
      trouver(edition, (haut) => trouver(champ, (y) => allerA(Math.max(haut, y))));
    },
  };
}
