import { useState } from 'react';
import { type Commences, ceQuiEtaitCommence, useCommence } from '../../store/app/begun';
import { objetDuJson, selonLeModele } from '../../store/rules/json';

type Saisie<T> = [T, (changements: Partial<T>) => void];

/** What a sheet holds for one opening: it starts anew at each, and stays as it is while the sheet leaves. */
export function useSaisie<T>(visible: boolean, depart: () => T, laissee: T | null = null): Saisie<T> {
  const [etat, setEtat] = useState(() => ({ visible, saisie: laissee ?? depart() }));
  if (etat.visible !== visible) setEtat({ visible, saisie: visible ? depart() : etat.saisie });
  return [
    etat.saisie,
    (changements) => setEtat((avant) => ({ ...avant, saisie: { ...avant.saisie, ...changements } })),
  ];
}

/** The same for texts: they are there again when the phone has ended the app. */
export function useSaisieCommencee<T extends object>(cle: string, visible: boolean, depart: () => T): Saisie<T> {
  const laissee: T | null = useCommence(
    cle,
    () => (visible && JSON.stringify(saisie) !== JSON.stringify(depart()) ? saisie : null),
    (lue) => selonLeModele(depart(), lue),
  );
  const [saisie, saisir] = useSaisie(visible, depart, laissee);
  return [saisie, saisir];
}

/** For the page beneath, which opens the sheet again; null when nothing was begun there. */
export const saisieLaissee = (cle: string): Commences | null => objetDuJson(ceQuiEtaitCommence()[cle]);
