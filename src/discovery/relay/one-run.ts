import { useLayoutEffect, useSyncExternalStore } from 'react';
import { useGeste } from '../../design/controls/useGeste';
import { suivreLEtat } from '../../phone/device/app-state';
import { ilYAMoinsDe } from '../../store/rules/dates';

/** "echec" starts the pause; "rien" doesn't, and the next look may try again. */
export type IssueDuTravail = 'garde' | 'rien' | 'echec';

export interface TravailDeFond {
  /**
   * `aFaire` is asked unless a run is under way or has just failed, and gives the run that is due, if any.
   * True once something was stored.
   */
  regarder(aFaire: () => (() => Promise<IssueDuTravail>) | null): Promise<boolean>;
  enCours(): boolean;
  suivre(abonne: () => void): () => void;
  /** Moves whenever those who follow the job have to look again. */
  tour(): number;
}

/** Runs of all the jobs. */
let enRoute = 0;
const temoins = new Set<() => void>();

function compter(un: 1 | -1): void {
  enRoute += un;
  for (const temoin of temoins) temoin();
}

function suivreLesTravaux(temoin: () => void): () => void {
  temoins.add(temoin);
  return () => temoins.delete(temoin);
}

/** True while a job may still bring the home page its discovery. */
export function useDecouverteEnRoute(): boolean {
  return useSyncExternalStore(suivreLesTravaux, () => enRoute > 0);
}

/** A job of the home page: one run at a time, and none for `pause` milliseconds after a failure. */
export function unTravailDeFond(pause: number): TravailDeFond {
  let enCours: Promise<boolean> | null = null;
  let dernierEchec = Number.NEGATIVE_INFINITY;
  // What the run started from may have changed under it: who looked meanwhile looks again once it ends.
  let regardeEntreTemps = false;
  let tour = 0;
  const abonnes = new Set<() => void>();

  function finir(issue: IssueDuTravail): boolean {
    enCours = null;
    compter(-1);
    if (issue === 'echec') dernierEchec = Date.now();
    if (issue === 'garde' || regardeEntreTemps) {
      tour += 1;
      for (const abonne of abonnes) abonne();
    }
    return issue === 'garde';
  }

  return {
    regarder(aFaire) {
      regardeEntreTemps = enCours !== null;
      if (enCours) return enCours;
      const travail = !ilYAMoinsDe(pause, dernierEchec) && aFaire();
      if (!travail) return Promise.resolve(false);
      enCours = travail().then(finir, () => finir('echec'));
      compter(1);
      return enCours;
    },
    enCours: () => enCours !== null,
    suivre(abonne) {
      abonnes.add(abonne);
      return () => abonnes.delete(abonne);
    },
    tour: () => tour,
  };
}

/**
 * Draws the screen again after each result of a job. While `cle` isn't null, it looks whether the job is due: at
 * once, when `cle` changes, and each time the reader comes back to the app.
 */
export function useTravailDeFond(travail: TravailDeFond, cle: string | null, regarder: () => unknown): void {
  const tour = useSyncExternalStore(travail.suivre, travail.tour);
  const voir = useGeste(regarder);
  // Before the page is painted: it keeps a place for what a run may bring.
  useLayoutEffect(() => {
    if (cle === null) return;
    voir();
    return suivreLEtat((etat) => etat === 'active' && voir());
  }, [cle, tour]);
}
