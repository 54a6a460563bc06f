import { Platform } from 'react-native';

type Audio = typeof import('expo-audio');

/** Called in this order for each take: `preparer`, `lancer`, `arreter`; `lacher` gives the microphone back for good. */
export interface Magneto {
  preparer(): Promise<void>;
  lancer(): void;
  /** `duree` in ms, back to 0 once stopped; `niveau` in dB. Each reading empties the level meter: let one place read it. */
  etat(): { enregistre: boolean; duree: number; niveau: number | null };
  /** The file, or '' when nothing usable was recorded. */
  arreter(): Promise<string>;
  lacher(): void;
}

/** In seconds. */
export interface EtatDuLecteur {
  fini: boolean;
  joue: boolean;
  ici: number;
  duree: number;
  /** The file holds nothing that can be played. */
  illisible: boolean;
}

export interface Lecteur {
  jouer(): void;
  pause(): void;
  aller(secondes: number): Promise<void>;
  montrerVerrouille(titre: string, artiste: string): void;
  lacher(): void;
}

const ENTRE_DEUX_ETATS = 250;
const ATTENTE_DE_LA_FIN = 1_000;

const ENREGISTREMENT = {
  extension: '.m4a',
  sampleRate: 44_100,
  numberOfChannels: 1,
  bitRate: 64_000,
  isMeteringEnabled: true,
};

/** Loaded when needed: it throws at import where its native half is missing. */
export function audio(): Audio {
  return require('expo-audio');
}

function optionsParSysteme({ AudioQuality, IOSOutputFormat }: Audio) {
  return {
    android: { outputFormat: 'mpeg4' as const, audioEncoder: 'aac' as const },
    ios: {
      outputFormat: IOSOutputFormat.MPEG4AAC,
      audioQuality: AudioQuality.MEDIUM,
      linearPCMBitDepth: 16,
      linearPCMIsBigEndian: false,
      linearPCMIsFloat: false,
    },
    // The usual format of browsers wouldn't be what the file's name says.
    web: { mimeType: 'audio/mp4' },
  };
}

/** The library calls it otherwise in a browser. */
function enregistreur({ AudioModule }: Audio): typeof AudioModule.AudioRecorder {
  return 'AudioRecorderWeb' in AudioModule
    ? (AudioModule.AudioRecorderWeb as typeof AudioModule.AudioRecorder)
    : AudioModule.AudioRecorder;
}

/** `garder` gives the address under which the app finds the recorded file. */
export function magneto(garder: (fichier: string) => Promise<string>): Magneto {
  const brique = audio();
  const systemes = optionsParSysteme(brique);
  const systeme = Platform.OS === 'ios' || Platform.OS === 'web' ? Platform.OS : 'android';
  const Appareil = enregistreur(brique);
  const appareil = new Appareil({ ...ENREGISTREMENT, ...systemes[systeme] });

  /** A take cut short leaves a file that nothing can play, and only this event says so. */
  function finDeLaPrise(): Promise<string> {
    return new Promise((repondre) => {
      const finir = (fichier: string | null) => {
        clearTimeout(minuterie);
        ecoute.remove();
        repondre(fichier ?? '');
      };
      const minuterie = setTimeout(() => finir(appareil.uri), ATTENTE_DE_LA_FIN);
      const ecoute = appareil.addListener('recordingStatusUpdate', (etat) => {
        if (etat.hasError) finir('');
        else if (etat.isFinished) finir(etat.url ?? appareil.uri);
      });
    });
  }

  return {
    preparer: () => appareil.prepareToRecordAsync({ ...ENREGISTREMENT, ...systemes }),
    lancer: () => appareil.record(),
    etat() {
      const { isRecording, durationMillis, metering } = appareil.getStatus();
      return { enregistre: isRecording, duree: durationMillis, niveau: metering ?? null };
    },
    async arreter() {
      const fin = finDeLaPrise();
      await appareil.stop();
      const fichier = await fin;
      return fichier && garder(fichier);
    },
    lacher: () => appareil.release(),
  };
}

/** Tells where it stands four times a second while it plays, and at each change. */
export function lecteur(source: string, onEtat: (etat: EtatDuLecteur) => void): Lecteur {
  const appareil = audio().createAudioPlayer({ uri: source }, { updateInterval: ENTRE_DEUX_ETATS });
  const ecoute = appareil.addListener('playbackStatusUpdate', (etat) =>
    onEtat({
      fini: etat.didJustFinish,
      joue: etat.playing,
      ici: etat.currentTime,
      duree: etat.duration,
      illisible: Boolean(etat.error),
    }),
  );
  return {
    jouer: () => appareil.play(),
    pause: () => appareil.pause(),
    aller: (secondes) => appareil.seekTo(secondes),
    montrerVerrouille: (titre, artiste) =>
      appareil.setActiveForLockScreen(
        true,
        { title: titre, artist: artiste },
        { showSeekForward: true, showSeekBackward: true },
      ),
    lacher() {
      ecoute.remove();
      // Android frees nothing until the last of them, and one that fails must not keep the others from running.
      for (const etape of ['clearLockScreenControls', 'pause', 'remove', 'release'] as const) {
        try {
          appareil[etape]();
        } catch {
          // Already gone.
        }
      }
    },
  };
}

export type UsageDuSon = 'enregistrer' | 'ecouter' | 'repos';

/** Every field each time: Android forgets those that are left out. */
export async function reglerLeSon(usage: UsageDuSon): Promise<void> {
  await audio().setAudioModeAsync({
    allowsRecording: usage === 'enregistrer',
    playsInSilentMode: true,
    // The lock screen shows its controls only to a sound that plays alone.
    interruptionMode: usage === 'ecouter' ? 'doNotMix' : 'mixWithOthers',
    shouldPlayInBackground: usage === 'ecouter',
    shouldRouteThroughEarpiece: false,
    allowsBackgroundRecording: false,
  });
}
