import { requireOptionalNativeModule } from 'expo';
import { Platform } from 'react-native';
import { auPlus } from '../give-up';

type Reconnaissance = typeof import('expo-speech-recognition').ExpoSpeechRecognitionModule;
type Codage = import('expo-speech-recognition').AudioEncodingAndroidValue;

export interface Demande {
  adresse: string;
  langue: string;
  /** Also tells what is heard before it is settled. */
  partiels: boolean;
  canaux: number;
  frequence: number;
  /** Android's own number for how the sound is written. */
  codage: Codage;
}

export interface Suivi {
  onTexte(texte: string, final: boolean): void;
  onErreur(code: string, message: string): void;
  onFin(): void;
}

export interface Transcription {
  /** The run then ends with the code "aborted". */
  interrompre(): void;
  /** Tells nothing more. */
  lacher(): void;
}

const ATTENTE_DES_LANGUES = 10_000;
const ATTENTE_DE_LA_FIN = 2_000;
/** Android's own number for a language whose model is not on the phone. */
const MODELE_ABSENT = 13;

/** Loaded when needed: it throws at import where its native half is missing. */
function chargerLaBrique(): Reconnaissance {
  return require('expo-speech-recognition').ExpoSpeechRecognitionModule;
}

export function estLa(): boolean {
  return requireOptionalNativeModule('ExpoSpeechRecognition') !== null;
}

/** Whether the phone recognises speech by itself; null when it doesn't say. */
export function surLeTelephone(): boolean | null {
  try {
    return chargerLaBrique().supportsOnDeviceRecognition();
  } catch {
    return null;
  }
}

/** @public */
export function reconnaissanceDisponible(): boolean {
  return chargerLaBrique().isRecognitionAvailable();
}

/** @public */
export function serviceParDefaut(): string {
  return chargerLaBrique().getDefaultRecognitionService().packageName;
}

/** @public */
export function tousLesServices(): string[] {
  return chargerLaBrique().getSpeechRecognitionServices();
}

/** A phone that lacks this service is asked again without naming any: the recogniser that will do the work answers. */
export async function langues(service: string): Promise<{ installees: string[]; connues: string[] }> {
  const demander = async (options: { androidRecognitionServicePackage?: string }) => {
    const reponse = await auPlus(ATTENTE_DES_LANGUES, chargerLaBrique().getSupportedLocales(options), null);
    if (!reponse) throw new Error('The speech service does not answer.');
    return { installees: reponse.installedLocales, connues: reponse.locales };
  };
  try {
    return await demander({ androidRecognitionServicePackage: service });
  } catch {
    return demander({});
  }
}

export function peutTelecharger(): boolean {
  return Platform.OS === 'android' && estLa();
}

/** Some phones answer before anything is downloaded: ask for the installed languages again. */
export async function telecharger(langue: string): Promise<{ etat: string; message: string }> {
  const { status, message } = await chargerLaBrique().androidTriggerOfflineModelDownload({ locale: langue });
  return { etat: status, message };
}

export async function demanderLeDroit(): Promise<boolean> {
  return (await chargerLaBrique().requestPermissionsAsync()).granted;
}

/** Resolved once the recogniser is free. Its events don't say which run they belong to, so that runs never overlap. */
let libre: Promise<void> = Promise.resolve();

/** What is said in a sound file, recognised on the phone itself or not at all. */
export function transcrire(demande: Demande, suivi: Suivi): Transcription {
  const moteur = chargerLaBrique();
  let etat: 'attend' | 'ecoute' | 'finie' = 'attend';
  let suivie = true;
  let liberer = () => {};
  const monTour = libre;
  libre = new Promise((repondre) => {
    liberer = repondre;
  });

  const ecoutes: { remove(): void }[] = [];
  const finir = () => {
    etat = 'finie';
    for (const ecoute of ecoutes.splice(0)) ecoute.remove();
    liberer();
  };
  const echouer = (code: string, message: string) => {
    finir();
    if (suivie) suivi.onErreur(code, message);
  };
  /** An aborted run still says that it ends, most of the time. */
  const finirSansReponse = () => setTimeout(finir, ATTENTE_DE_LA_FIN);

  monTour.then(() => {
    if (etat !== 'attend') return liberer();
    // An iPhone that can't do it alone would send the voice over the network without a word.
    if (surLeTelephone() !== true)
      return echouer('service-not-allowed', 'This phone does not recognise speech by itself.');
    etat = 'ecoute';
    try {
      ecoutes.push(
        moteur.addListener('result', ({ isFinal, results }) => {
          if (suivie) suivi.onTexte(results[0]?.transcript ?? '', isFinal);
        }),
        moteur.addListener('error', ({ error, code, message }) => {
          if (suivie) suivi.onErreur(code === MODELE_ABSENT ? 'language-not-downloaded' : error, message);
        }),
        moteur.addListener('end', () => {
          finir();
          if (suivie) suivi.onFin();
        }),
      );
      moteur.start({
        lang: demande.langue,
        requiresOnDeviceRecognition: true,
        addsPunctuation: true,
        continuous: true,
        interimResults: demande.partiels,
        audioSource: {
          uri: demande.adresse,
          audioChannels: demande.canaux,
          sampleRate: demande.frequence,
          audioEncoding: demande.codage,
        },
      });
    } catch (erreur) {
      echouer('unknown', String(erreur));
    }
  });

  return {
    interrompre() {
      if (etat === 'attend') {
        etat = 'finie';
        if (suivie) suivi.onErreur('aborted', '');
      } else if (etat === 'ecoute') {
        finirSansReponse();
        moteur.abort();
      }
    },
    lacher() {
      suivie = false;
      if (etat === 'attend') etat = 'finie';
      else if (etat === 'ecoute') finirSansReponse();
    },
  };
}
