import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { adresseDe, CACHE, ecrire, existe, supprimer } from '../data/files';

// Android draws the app in an activity. It ends one when the reader leaves by the back button, or when some setting of
// the phone changes, and the scripts live on: they draw the app from its start in the next one.

let numero = 0;
let congedier: (() => void) | null = null;
let finie = false;

/** The first is 1. */
export const activiteEnCours = () => numero;

/** True while the pages of an activity that has ended close: no reader has given up what is written on them. */
export const lActiviteEstFinie = () => finie;

/**
 * True once this root has the app to itself. Android may begin an activity before it has ended the last one: as the
 * old root left, it would take away what the new one had just set up. So it leaves first.
 */
export function useNouvelleActivite(): boolean {
  const [seule, setSeule] = useState(false);
  useLayoutEffect(() => {
    numero += 1;
    let image: number | undefined;
    if (congedier) {
      congedier();
      image = requestAnimationFrame(() => setSeule(true));
    } else setSeule(true);
    const partir = () => {
      if (image !== undefined) cancelAnimationFrame(image);
      finie = true;
      setSeule(false);
    };
    congedier = partir;
    return () => {
      if (congedier !== partir) return;
      congedier = null;
      finie = true;
    };
  }, []);
  useLayoutEffect(() => {
    if (seule) finie = false;
  }, [seule]);
  return seule;
}

/**
 * Done as the reader leaves a page, with what they gave up there. The phone takes pages away too, with their activity:
 * then nobody has given anything up.
 */
export function useDepartDuLecteur(faire: () => void): void {
  const dernier = useRef(faire);
  dernier.current = faire;
  useEffect(
    () => () => {
      if (!finie) dernier.current();
    },
    [],
  );
}

/** Lies there while the scripts start anew. */
const RELANCE = adresseDe(CACHE, 'relance');

export function noterLaRelance(enCours: boolean): void {
  try {
    if (enCours) ecrire(RELANCE, '');
    else supprimer(RELANCE);
  } catch {
    // At worst the app opens once more on the page of an old link.
  }
}

/** Whether the activity was there before these scripts. Told once. */
export function sortDUneRelance(): boolean {
  try {
    if (!existe(RELANCE)) return false;
  } catch {
    return false;
  }
  noterLaRelance(false);
  return true;
}
