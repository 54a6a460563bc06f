import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { adresseDe, CACHE, ecrire, existe, supprimer } from '../data/files';

// Android draws the app in an activity. It ends one when the reader leaves by the back button, or when some setting of
// the phone changes, and the scripts live on: they draw the app from its start in the next one.

/** The first is 1. */
let numero = 0;
let congedier: (() => void) | null = null;
let finie = false;

export const numeroDeLActivite = () => numero;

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

/** Lies there while the scripts start anew, if the activity's own link was told before. */
const RELANCE = adresseDe(CACHE, 'relance');

/** The last activity whose own link was told; null until these scripts ask. */
let servie: number | null = null;

export function noterLaRelance(enCours: boolean): void {
  try {
    if (!enCours) supprimer(RELANCE);
    else if (servie === numero) ecrire(RELANCE, '');
  } catch {
    // At worst the app opens once more on the page of an old link.
  }
}

function sortDUneRelance(): boolean {
  try {
    if (!existe(RELANCE)) return false;
  } catch {
    return false;
  }
  noterLaRelance(false);
  return true;
}

/** Once for each activity: the phone hands its link over for as long as it is there, also to new scripts. */
export function leLienEstADire(): boolean {
  servie ??= sortDUneRelance() ? 1 : 0;
  if (servie === numero) return false;
  servie = numero;
  return true;
}
