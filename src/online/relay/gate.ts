import { laSessionEstLa } from './session';

interface ALaPorte {
  /** Sends a new code at once, without a word. */
  direct?: true;
  /** What the reader was about to do, once they are signed in. */
  ensuite?: () => void;
}

/** Explains, for the feature it is named, why an account is needed. */
export type OuvrirLaPorte = (fonction: string, options?: ALaPorte) => void;

let porte: OuvrirLaPorte | null = null;
let version: (() => boolean) | null = null;

/** The door of the account, which stands above every screen. Answers what takes it away. */
export function brancherLaPorte(ouvrir: OuvrirLaPorte): () => void {
  porte = ouvrir;
  return () => {
    porte = null;
  };
}

/** What shows the complete version of the app. Answers what takes it away. */
export function brancherLaVersion(montrer: () => boolean): () => void {
  version = montrer;
  return () => {
    version = null;
  };
}

/** Goes on with an online feature, at once or after the reader has signed in. */
export function avecLaSauvegardeEnLigne(continuer: () => void, fonction = ''): void {
  if (laSessionEstLa()) continuer();
  else porte?.(fonction, { ensuite: continuer });
}

export function meReconnecter(): void {
  porte?.('', { direct: true });
}

export function reconnecterDepuis(fonction: string): void {
  porte?.(fonction);
}

/** False when it can't be shown now. */
export function ouvrirLaVersionComplete(): boolean {
  return version?.() ?? false;
}
