/** A unit test never leaves the app. */
export function suivreLEtat(): () => void {
  return () => {};
}

export const lesReprisesGelentLApp = () => false;

export const deTempsEnTemps = suivreLEtat;
