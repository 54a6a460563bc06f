import type { InterrogerLIA } from './ai/question';
import type { Base } from './database';

export interface Plafonds {
  octetsParFichier: number;
  /** For the files of an account, and as much again for its rows. The app's privacy page names it. */
  octetsParCompte: number;
  photosParJour: number;
  propositionsParJour: number;
}

export const PLAFONDS: Plafonds = {
  octetsParFichier: 100_000_000,
  octetsParCompte: 1_000_000_000,
  photosParJour: 100,
  propositionsParJour: 40,
};

/** All that the relay needs from outside: the process gives the real things, tests their own. */
export interface Contexte {
  base: Base;
  /** Holds the photos and voices, and nothing else. */
  dossierDesFichiers: string;
  /** Null: anyone may open an account. */
  invitees: readonly string[] | null;
  /** The web pages that may call the relay from a browser. */
  origineAdmise(origine: string): boolean;
  plafonds: Plafonds;
  maintenant(): number;
  /** Rejects when the mail could not leave. */
  envoyerLeCode(adresse: string, code: string): Promise<void>;
  interrogerLIA: InterrogerLIA;
  /** Tells the operator of a failure. It is never given what a request holds. */
  signaler(message: string): void;
}
