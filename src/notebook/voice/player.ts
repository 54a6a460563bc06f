import type { EtatDuLecteur, Lecteur } from '../../phone/voice/tape';
import { type EtatDeLaVoix, type VoixAJouer, voixSurLEcranVerrouille } from '../rules/voice';
import { chargerLaBriqueDeLaVoix } from './audio';
import { leSonEstLa } from './share-voice';

export const AUCUNE_VOIX: EtatDeLaVoix = { cle: null, joue: false, ici: 0, duree: 0 };

export interface GestesDeLaVoix {
  /** Answers whether the voice has started. */
  jouer(voix: VoixAJouer): Promise<boolean>;
  pause(): void;
  basculer(voix: VoixAJouer): void;
  /** Goes to that second of the loaded voice. */
  avancer(secondes: number): void;
  arreter(): void;
  /** Stops the voice if it is one of these, which are about to go: no button would be left to stop it. */
  taire(traces: readonly { son: string | null }[]): void;
}

interface Suivi {
  onEtat: (etat: EtatDeLaVoix) => void;
  /** The file is gone, or holds no sound. */
  onIntrouvable: (son: string) => void;
}

/** Plays one voice at a time. */
export function nouveauLecteurDeVoix({ onEtat, onIntrouvable }: Suivi): GestesDeLaVoix {
  let lecteur: Lecteur | null = null;
  let etat = AUCUNE_VOIX;
  /** A voice waits for the phone's sound to be set: whatever the reader asks meanwhile comes before it. */
  let demandes = 0;

  function poser(suivant: EtatDeLaVoix): void {
    etat = suivant;
    onEtat(etat);
  }

  function decharger(): void {
    lecteur?.lacher();
    lecteur = null;
    poser(AUCUNE_VOIX);
  }

  function charger(voix: VoixAJouer, creer: (son: string, suivre: (lu: EtatDuLecteur) => void) => Lecteur): Lecteur {
    const duree = voix.dureeSon / 1000;
    const neuf = creer(voix.son, (lu) => {
      if (lecteur !== neuf) return;
      if (lu.illisible) onIntrouvable(voix.son);
      // A player can't be released from within its own report; by then another voice may have taken its place.
      if (lu.fini || lu.illisible) setTimeout(() => lecteur === neuf && decharger());
      else poser({ cle: voix.cle, joue: lu.joue, ici: lu.ici || 0, duree: lu.duree > 0 ? lu.duree : duree });
    });
    const { title, artist } = voixSurLEcranVerrouille(voix.titre);
    try {
      neuf.montrerVerrouille(title, artist);
    } catch {
      // It plays all the same.
    }
    poser({ cle: voix.cle, joue: true, ici: 0, duree });
    return neuf;
  }

  async function jouer(voix: VoixAJouer): Promise<boolean> {
    const brique = chargerLaBriqueDeLaVoix();
    if (!brique || !voix.son) return false;
    if (!leSonEstLa(voix)) {
      onIntrouvable(voix.son);
      return false;
    }
    const demande = ++demandes;
    await brique.reglerLeSon('ecouter').catch(() => {});
    if (demande !== demandes) return false;
    try {
      if (lecteur && etat.cle === voix.cle) poser({ ...etat, joue: true });
      else {
        decharger();
        lecteur = charger(voix, brique.nouveauLecteur);
      }
      lecteur.jouer();
      return true;
    } catch {
      decharger();
      return false;
    }
  }

  function arreter(): void {
    demandes += 1;
    decharger();
  }

  function pause(): void {
    try {
      lecteur?.pause();
    } catch {
      // Already silent.
    }
    poser({ ...etat, joue: false });
  }

  return {
    jouer,
    pause,
    basculer(voix) {
      if (etat.cle === voix.cle && etat.joue) pause();
      else jouer(voix);
    },
    avancer(secondes) {
      if (!lecteur) return;
      const ici = Math.max(0, secondes);
      // A paused player doesn't always tell where it has gone.
      poser({ ...etat, ici });
      lecteur.aller(ici).catch(() => {});
    },
    arreter,
    taire(traces) {
      if (traces.some(({ son }) => son && son === etat.cle)) arreter();
    },
  };
}
