import { requireOptionalNativeModule } from 'expo';
import { enDroit } from '../permission';
import type { Droit } from '../types';
import * as bande from './tape';

type Audio = typeof import('expo-audio');

export function estLa(): boolean {
  return requireOptionalNativeModule('ExpoAudio') !== null;
}

export async function lireLeDroit(): Promise<Droit> {
  const { getRecordingPermissionsAsync }: Audio = require('expo-audio');
  return enDroit(await getRecordingPermissionsAsync());
}

export async function demanderLeDroit(): Promise<Droit> {
  const { requestRecordingPermissionsAsync }: Audio = require('expo-audio');
  return enDroit(await requestRecordingPermissionsAsync());
}

export function reglerLeSon(usage: bande.UsageDuSon): Promise<void> {
  return bande.reglerLeSon(usage);
}

/** It pauses by itself while the app is in the background, and goes on when it is back. */
export function nouveauMagneto(): bande.Magneto {
  return bande.magneto(async (fichier) => fichier);
}

export function nouveauLecteur(adresse: string, onEtat: (etat: bande.EtatDuLecteur) => void): bande.Lecteur {
  return bande.lecteur(adresse, onEtat);
}
