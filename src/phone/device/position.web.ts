import { declareAbsent, reponseDuBanc } from '../bench';
import type { Position } from './position';

function demander(options: PositionOptions): Promise<Position | null> {
  const duBanc = reponseDuBanc('position');
  if (duBanc !== undefined) return Promise.resolve(duBanc);
  return new Promise((repondre) => {
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => repondre({ latitude: coords.latitude, longitude: coords.longitude }),
      () => repondre(null),
      options,
    );
  });
}

export function estLa(): boolean {
  return !declareAbsent('position') && 'geolocation' in navigator;
}

/** A browser asks its question with the first position that it is asked for. */
export async function demanderLeDroit(): Promise<boolean> {
  if (reponseDuBanc('position') !== undefined) return true;
  return new Promise((repondre) => {
    navigator.geolocation.getCurrentPosition(
      () => repondre(true),
      (erreur) => repondre(erreur.code !== erreur.PERMISSION_DENIED),
    );
  });
}

/** With no time to look for one, the browser hands out only what it remembers. */
export function derniere(ageAuPlus: number): Promise<Position | null> {
  return demander({ maximumAge: ageAuPlus, timeout: 0 });
}

/** The position with which the browser answered about the right is new enough. */
export function courante(): Promise<Position | null> {
  return demander({ maximumAge: 60_000, timeout: 10_000 });
}
