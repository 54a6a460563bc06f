import { adresseDe, CACHE, copier, existe, taille } from '../../phone/data/files';
import { partagerLeFichier } from '../../phone/sharing/share';
import { ETIQUETTE_PARTAGER_LE_SON, nomDuSonAPartager, type VoixAPartager } from '../rules/voice';

const SON = { type: 'audio/mp4', uti: 'public.mpeg-4-audio', extension: '.m4a' } as const;

interface TraceDeVoix extends VoixAPartager {
  son?: string | null;
}

export function leSonEstLa({ son }: Pick<TraceDeVoix, 'son'>): boolean {
  if (!son) return false;
  try {
    return existe(son) && taille(son) > 0;
  } catch {
    return false;
  }
}

/** Under a name that tells the book and the day: the other application sees it. */
export async function partagerLeSon(trace: TraceDeVoix): Promise<void> {
  if (!leSonEstLa(trace)) return;
  try {
    const copie = adresseDe(CACHE, `${nomDuSonAPartager(trace)}${SON.extension}`);
    copier(trace.son!, copie);
    await partagerLeFichier(copie, { type: SON.type, uti: SON.uti, titre: ETIQUETTE_PARTAGER_LE_SON });
  } catch {
    // The voice is still in the notebook, and can be shared again.
  }
}
