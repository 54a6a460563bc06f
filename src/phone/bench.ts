import type { Demande, Reponse } from './online/request';
import type { ImageVoulue } from './pictures/image';
import type { Droit } from './types';

/** What a test answers in the phone's place, by module. Without an answer the facility behaves as in a browser. */
export interface Reponses {
  'file-picker': { nom: string; contenu: string | Uint8Array } | null;
  /** Stands in for the whole internet in unit tests; a browser's requests are answered from outside the page. */
  http: (adresse: string, demande: Demande) => Reponse | Promise<Reponse>;
  network: { type?: string; isConnected?: boolean; isInternetReachable?: boolean } | null;
  /** The bytes of a picture once it is remade; in a unit test nothing else opens one. */
  image: (octets: Uint8Array, voulue: ImageVoulue) => Uint8Array;
  'picture-picker': string;
  'document-scanner': readonly string[];
  'text-recognition': {
    blocks: {
      lines: {
        text: string;
        frame: { left: number; top: number; right: number; bottom: number };
        recognizedLanguages: string[];
      }[];
    }[];
  };
  speech: {
    /** What a voice says, piece by piece, and the code of the error that reading it ends with. */
    morceaux?: readonly string[];
    erreur?: string;
    /** The recogniser goes on listening as long as this holds. */
    retenue?: boolean;
    /** French alone, unless told otherwise. A known language is installed by downloading it. */
    installees?: readonly string[];
    connues?: readonly string[];
    /** The reader doesn't let it listen. */
    refusee?: boolean;
  };
  /** A printer is there: it keeps the page it is given, and its file holds that page too. */
  pdf: true;
  camera: Droit;
  sound: Droit;
  position: { latitude: number; longitude: number } | null;
  notifications: {
    /** Whether the reader lets them show. */
    accord?: boolean;
    /** What the reader answers once they are asked. */
    aLaQuestion?: boolean;
    /** The phone takes so many, and fails on the next. */
    panneApres?: number;
    /** One of them opened the app. */
    ouverte?: boolean;
  };
  'photo-library': boolean;
  accessibility: { lecteur?: boolean; mouvement?: boolean };
  appearance: 'dark' | 'light' | null;
  /** The day or the hour that the reader picks; nothing when the dialog is dismissed. */
  'date-picker': Date | null;
  /** The link that opened the app. */
  links: string;
  system: { nom?: 'android' | 'ios' | 'web'; version?: number; langue?: string };
}

/** What the app asked of the phone, by module, oldest first. */
export interface Gardes {
  share: { adresse: string; type: string } | { texte: string };
  clipboard: string;
  pdf: string;
  notifications: { texte: string; canal: string; quand: Date };
  haptics: 'leger' | 'moyen' | 'choix' | 'reussite';
  links: string;
  accessibility: string;
  widget: object;
}

/** A phone made up by a test, which sets it before the app starts and may change it while the app runs. */
export interface Banc {
  /** Modules whose facility this phone lacks, such as "camera" or "network". */
  absents?: readonly string[];
  reponses?: Partial<Reponses>;
  gardes?: { [module in keyof Gardes]?: Gardes[module][] };
  /** What a browser finds at its first visit, in base 64: databases by name, files by name in the documents folder. */
  bibliotheque?: { bases?: Record<string, string>; fichiers?: Record<string, string> };
}

declare global {
  var __PAGELIN_TELEPHONE_DU_BANC__: Banc | undefined;
}

export function banc(): Banc | undefined {
  return globalThis.__PAGELIN_TELEPHONE_DU_BANC__;
}

export function declareAbsent(module: string): boolean {
  return banc()?.absents?.includes(module) ?? false;
}

/** Nothing when no test answers for this module. */
export function reponseDuBanc<M extends keyof Reponses>(module: M): Reponses[M] | undefined {
  return banc()?.reponses?.[module];
}

/** Keeps what was asked for, so that a test can look at it; a reader's browser keeps nothing. */
export function garderPourLeBanc<M extends keyof Gardes>(module: M, demande: Gardes[M]): void {
  const monBanc = banc();
  if (!monBanc) return;
  monBanc.gardes ??= {};
  const gardes: { [module in keyof Gardes]?: Gardes[module][] } = monBanc.gardes;
  const liste: Gardes[M][] = gardes[module] ?? [];
  liste.push(demande);
  gardes[module] = liste as (typeof gardes)[M];
}
