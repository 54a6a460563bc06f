import { laSessionEstLa } from './session';

/** Explains, for the feature it is named, why an account is needed. `direct`: sends a new code at once. */
export type OuvrirLaPorte = (fonction: string, options?: { direct: true }) => void;

let porte: OuvrirLaPorte | null = null;
let version: (() => void) | null = null;

/** The door of the account, which stands above every screen. Answers what takes it away. */
export function brancherLaPorte(ouvrir: OuvrirLaPorte): () => void {
  porte = ouvrir;
  return () => {
    porte = null;
  };
}

/** What shows the complete version of the app. Answers what takes it away. */
export function brancherLaVersion(montrer: () => void): () => void {
  version = montrer;
  return () => {
    version = null;
  };
}

/** Goes on with an online feature, or shows what it needs. */
export function avecLaSauvegardeEnLigne(continuer: (() => void) | null | undefined, fonction = ''): void {
  if (laSessionEstLa()) continuer?.();
  else porte?.(fonction);
}

export function meReconnecter(): void {
  porte?.('', { direct: true });
}

export function reconnecterDepuis(fonction: string): void {
  porte?.(fonction);
}

export function ouvrirLaVersionComplete(): void {
  version?.();
}
