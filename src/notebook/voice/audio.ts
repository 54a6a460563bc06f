import * as son from '../../phone/voice/sound';

export function laVoixEstPossible(): boolean {
  return son.estLa();
}

/** What records and plays; null on a phone without it. */
export function chargerLaBriqueDeLaVoix(): typeof son | null {
  return laVoixEstPossible() ? son : null;
}
