import type { Magneto } from '../../phone/voice/tape';
import { garderLaPhoto, jeterLesPhotos, nomDuSonDeCarnet } from '../../store/files/photos-and-sounds';
import { DUREE_MAX_DE_LA_VOIX, ondeDeLaVoix, type VoixGardee } from '../rules/voice';
import { chargerLaBriqueDeLaVoix } from './audio';

const ENTRE_DEUX_MESURES = 100;

export interface EtatDeLaPrise {
  enregistre: boolean;
  /** Milliseconds. */
  duree: number;
  /** Decibels, in the order they were measured. */
  niveaux: readonly number[];
  echec: 'commencer' | 'recommencer' | 'garder' | null;
}

export const PRISE_NEUVE: EtatDeLaPrise = { enregistre: false, duree: 0, niveaux: [], echec: null };

interface Suivi {
  onEtat: (etat: EtatDeLaPrise) => void;
  onGardee: (voix: VoixGardee) => void;
}

/** One visit to the recorder. It listens at once, and leaves no file but the one that it hands over. */
export function commencerUnePrise({ onEtat, onGardee }: Suivi) {
  const brique = chargerLaBriqueDeLaVoix();
  let magneto: Magneto | undefined;
  let etat = PRISE_NEUVE;
  let phase: 'ouverte' | 'seGarde' | 'finie' = 'ouverte';
  /** The recorder holds the microphone, and must be stopped to give it back. */
  let prepare = false;
  let mesures: ReturnType<typeof setInterval> | undefined;
  /** What was recorded, while it is neither kept nor deleted. */
  let fichier = '';
  /** The recorder takes one order at a time, however fast the reader presses. */
  let file = Promise.resolve();

  function aSonTour(etape: () => Promise<void>): void {
    file = file.then(etape).catch(() => {});
  }

  function poser(change: Partial<EtatDeLaPrise>): void {
    etat = { ...etat, ...change };
    onEtat(etat);
  }

  function mesurer(): void {
    try {
      const { enregistre, duree, niveau } = magneto!.etat();
      if (enregistre) poser({ enregistre, duree, niveaux: niveau === null ? etat.niveaux : [...etat.niveaux, niveau] });
      else if (etat.enregistre) poser({ enregistre });
    } catch {
      // The last measure stands.
    }
  }

  async function enregistrer(echec: EtatDeLaPrise['echec']): Promise<void> {
    poser(PRISE_NEUVE);
    try {
      await brique!.reglerLeSon('enregistrer');
      magneto ??= brique!.nouveauMagneto();
      await magneto.preparer();
      prepare = true;
      // Started even for a reader who has left: a recorder that never ran can't be stopped, and keeps the microphone.
      magneto.lancer();
      mesures = setInterval(() => {
        mesurer();
        if (etat.duree >= DUREE_MAX_DE_LA_VOIX) arreter();
      }, ENTRE_DEUX_MESURES);
    } catch {
      poser({ echec });
    }
  }

  async function couper(): Promise<void> {
    clearInterval(mesures);
    if (prepare) fichier = await magneto!.arreter().catch(() => '');
    prepare = false;
    poser({ enregistre: false });
    await brique?.reglerLeSon('repos').catch(() => {});
  }

  async function jeter(): Promise<void> {
    await couper();
    jeterLesPhotos([fichier]);
    fichier = '';
  }

  /** After a failure it may be asked again: the recording waits in its file. */
  function arreter(): void {
    if (phase !== 'ouverte') return;
    phase = 'seGarde';
    aSonTour(async () => {
      if (prepare) mesurer();
      await couper();
      if (phase === 'finie') return;
      const son = garderLaPhoto(fichier, null, nomDuSonDeCarnet());
      if (son === '') {
        phase = 'ouverte';
        poser({ echec: 'garder' });
        return;
      }
      fichier = '';
      onGardee({ son, dureeSon: Math.round(etat.duree), onde: ondeDeLaVoix(etat.niveaux) });
    });
  }

  aSonTour(() => enregistrer('commencer'));
  return {
    arreter,
    recommencer(): void {
      if (phase !== 'ouverte') return;
      aSonTour(async () => {
        await jeter();
        await enregistrer('recommencer');
      });
    },
    /** Gives the microphone back, and deletes what wasn't kept. */
    quitter(): void {
      phase = 'finie';
      aSonTour(async () => {
        await jeter();
        magneto?.lacher();
      });
    },
  };
}
