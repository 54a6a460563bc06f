import { requireOptionalNativeModule } from 'expo';
import { suivreUnDroit } from '../permission';
import type { Droit } from '../types';
import * as bande from './tape';

export function estLa(): boolean {
  return requireOptionalNativeModule('ExpoAudio') !== null;
}

const droit = suivreUnDroit(
  () => bande.audio().getRecordingPermissionsAsync(),
  () => bande.audio().requestRecordingPermissionsAsync(),
);

/** @public */
export function lireLeDroit(): Promise<Droit> {
  return droit.lire();
}

/** @public */
export function demanderLeDroit(): Promise<Droit> {
  return droit.demander();
}

/** @public */
export function reglerLeSon(usage: bande.UsageDuSon): Promise<void> {
  return bande.reglerLeSon(usage);
}

/**
 * It pauses by itself while the app is in the background, and goes on when it is back.
 * @public
 */
export function nouveauMagneto(): bande.Magneto {
  return bande.magneto(async (fichier) => fichier);
}

/** @public */
export function nouveauLecteur(adresse: string, onEtat: (etat: bande.EtatDuLecteur) => void): bande.Lecteur {
  return bande.lecteur(adresse, onEtat);
}
