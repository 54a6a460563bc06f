import { declareAbsent } from '../bench';
import { demanderLeDroitAuNavigateur, lireLeDroitDuNavigateur } from '../browser-permission';
import { aAfficher, adresseDe, CACHE, ecrire } from '../data/files';
import type { Droit } from '../types';
import * as bande from './tape';

export function estLa(): boolean {
  return !declareAbsent('sound') && 'mediaDevices' in navigator;
}

export function lireLeDroit(): Promise<Droit> {
  return lireLeDroitDuNavigateur('sound');
}

export function demanderLeDroit(): Promise<Droit> {
  return demanderLeDroitAuNavigateur('sound');
}

export function reglerLeSon(usage: bande.UsageDuSon): Promise<void> {
  return bande.reglerLeSon(usage);
}

export function nouveauMagneto(): bande.Magneto {
  return bande.magneto(async (fichier) => {
    const octets = await (await fetch(fichier)).arrayBuffer();
    URL.revokeObjectURL(fichier);
    if (octets.byteLength === 0) return '';
    const adresse = adresseDe(CACHE, `recording-${Date.now().toString(36)}.m4a`);
    ecrire(adresse, new Uint8Array(octets));
    return adresse;
  });
}

/** The library drops the browser's answer to "play". A file that can't be read is also told by the player's state. */
function taireLeRefusDeJouer(rejet: PromiseRejectionEvent): void {
  const { reason } = rejet;
  if (reason instanceof DOMException && /play\(\)|supported source/.test(reason.message)) rejet.preventDefault();
}

export function nouveauLecteur(adresse: string, onEtat: (etat: bande.EtatDuLecteur) => void): bande.Lecteur {
  window.addEventListener('unhandledrejection', taireLeRefusDeJouer);
  return bande.lecteur(aAfficher(adresse), onEtat);
}
