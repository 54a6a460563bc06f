let enCours = false;

/** From the scanner to the choice of a passage. A quotation in which nothing was written yet must not be lost then. */
export const unPassageSeRecopie = () => enCours;

export function direSiLonRecopie(oui: boolean): void {
  enCours = oui;
}
