import { useEffect } from 'react';
import { leLecteurEstOccupe } from '../../design/controls/reader-busy';
import { suivreLEtat } from '../../phone/device/app-state';
import { relancer } from '../../phone/device/relaunch';
import { ecartAvecLeTelephone } from '../../phone/device/time-zone';
import { replanifier } from '../../sessions/reminder-planner';
import { garderCeQuiSePerdrait } from '../../store/app/begun';
import { jourLocal } from '../../store/rules/dates';
import { rafraichir } from '../rules/router-state';
import type { Routeur } from './router';

const iciEtMaintenant = () => `${jourLocal()} ${new Date().getTimezoneOffset()}`;

/** The scripts start anew, and open on what the reader has begun. */
function repartirALHeureDIci(): void {
  garderCeQuiSePerdrait();
  void relancer();
}

/**
 * An app may live for weeks. Coming back to it on another day is a launch for what tells of days: a trace of yesterday
 * is no longer "ce matin", and the reminders that were planned a month ahead move on. So it is after a flight.
 */
export function useRetourUnAutreJour(routeur: Routeur): void {
  useEffect(() => {
    let dernierRetour = iciEtMaintenant();
    const ecart = ecartAvecLeTelephone();
    return suivreLEtat((etat) => {
      if (etat !== 'active') return;
      // Whoever is writing, or being recorded, goes on: the next return will do.
      if (ecartAvecLeTelephone() !== ecart && !leLecteurEstOccupe()) repartirALHeureDIci();
      if (iciEtMaintenant() === dernierRetour) return;
      dernierRetour = iciEtMaintenant();
      routeur.changer(rafraichir);
      void replanifier();
    });
  }, [routeur]);
}
