import type { EntreeDuCarnet } from '../../store/rules/records';
import type { VoixAJouer } from '../rules/voice';
import { dureeDeLaLigne, tempsDeLaLecture } from '../rules/wording';
import { partEcoutee, useLaVoix, voixDeLaTrace } from '../voice/FournisseurDeLaVoix';

export interface Ecoute {
  voix: VoixAJouer;
  /** The player holds this voice, playing or paused. */
  chargee: boolean;
  onde: { bouge: boolean; remplie: number | null };
  /** Its length, after the place reached while it is loaded. */
  temps: string;
}

/** Where the player is in this voice. Only the rows of voices ask: the others aren't drawn again while one plays. */
export function useEcoute(trace: EntreeDuCarnet): Ecoute {
  const lecteur = useLaVoix();
  const voix = voixDeLaTrace(trace);
  const remplie = partEcoutee(lecteur, voix);
  const chargee = remplie !== null;
  return {
    voix,
    chargee,
    onde: { bouge: chargee && lecteur.joue, remplie },
    temps: chargee ? tempsDeLaLecture(lecteur.ici, lecteur.duree || voix.dureeSon / 1000) : dureeDeLaLigne(trace),
  };
}
