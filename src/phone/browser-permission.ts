import { declareAbsent, reponseDuBanc } from './bench';
import type { Droit } from './types';

type Module = 'camera' | 'sound';

const PISTES = {
  camera: { nom: 'camera' as PermissionName, demande: { video: true } },
  sound: { nom: 'microphone' as PermissionName, demande: { audio: true } },
};

const reponses: Partial<Record<Module, Droit>> = {};

/** A browser that said no doesn't ask again: the reader changes it in its settings, as on a phone. */
export async function lireLeDroitDuNavigateur(module: Module): Promise<Droit> {
  if (declareAbsent(module)) return 'refuse';
  const connue = reponses[module] ?? reponseDuBanc(module);
  if (connue) return connue;
  try {
    const { state } = await navigator.permissions.query({ name: PISTES[module].nom });
    if (state === 'granted') return 'donne';
    return state === 'denied' ? 'refuse' : 'demandable';
  } catch {
    // Some browsers tell only once they are asked for the camera or the microphone itself.
    return 'demandable';
  }
}

export async function demanderLeDroitAuNavigateur(module: Module): Promise<Droit> {
  if (declareAbsent(module) || reponseDuBanc(module) === 'refuse') return 'refuse';
  let reponse: Droit = 'refuse';
  try {
    const flux = await navigator.mediaDevices.getUserMedia(PISTES[module].demande);
    for (const piste of flux.getTracks()) piste.stop();
    reponse = 'donne';
  } catch {
    // The reader said no, or there is nothing to film or to record with.
  }
  reponses[module] = reponse;
  return reponse;
}
