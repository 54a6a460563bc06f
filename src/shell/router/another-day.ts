import { useEffect } from 'react';
import { leLecteurEstOccupe } from '../../design/controls/reader-busy';
import { suivreLEtat } from '../../phone/device/app-state';
import { relancer } from '../../phone/device/relaunch';
import { lesHeuresSontDAilleurs } from '../../phone/device/time-zone';
import { replanifier } from '../../sessions/reminder-planner';
import { garderCeQuiSePerdrait } from '../../store/app/begun';
import { jourLocal } from '../../store/rules/dates';
import { rafraichir } from '../rules/router-state';
import type { Routeur } from './router';

/** In milliseconds. Whoever comes back sooner has picked a file, or read a code in their mail, and goes on with it. */
const VRAIE_ABSENCE = 10 * 60_000;

/** 0 until the reader comes, and infinity while they are there. Their activity may end meanwhile, not the scripts. */
let partiLe = 0;

const iciEtMaintenant = () => `${jourLocal()} ${new Date().getTimezoneOffset()}`;

/** After a flight the scripts start anew, and open on what the reader has begun. */
function remettreALHeureDIci(): void {
  const absence = Date.now() - partiLe;
  partiLe = Number.POSITIVE_INFINITY;
  // Whoever is writing, or being recorded, goes on: the next return will do.
  if (absence < VRAIE_ABSENCE || !lesHeuresSontDAilleurs() || leLecteurEstOccupe()) return;
  if (garderCeQuiSePerdrait().ok) void relancer();
}

/**
 * An app may live for weeks. Coming back to it on another day is a launch for what tells of days: a trace of yesterday
 * is no longer "ce matin", and the reminders that were planned a month ahead move on. So it is after a flight.
 */
export function useRetourUnAutreJour(routeur: Routeur): void {
  useEffect(() => {
    let dernierRetour = iciEtMaintenant();
    // A new activity says that it is active before anyone here can hear it.
    remettreALHeureDIci();
    return suivreLEtat((etat) => {
      if (etat === 'background') partiLe = Date.now();
      if (etat !== 'active') return;
      remettreALHeureDIci();
      if (iciEtMaintenant() === dernierRetour) return;
      dernierRetour = iciEtMaintenant();
      routeur.changer(rafraichir);
      void replanifier();
    });
  }, [routeur]);
}
