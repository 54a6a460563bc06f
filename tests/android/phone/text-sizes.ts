/** Since Android 14, large texts grow less than small ones: what each size becomes at two of the reader's settings. */
const TAILLES = [0, 8, 10, 12, 14, 18, 20, 24, 30, 100];
const COURBES = [
  { fois: 1, tailles: TAILLES },
  { fois: 1.3, tailles: [0, 10.4, 13, 15.6, 18.8, 21.6, 23.6, 26.4, 30, 100] },
  { fois: 2, tailles: [0, 16, 20, 24, 26, 30, 34, 36, 38, 100] },
];

/** On the straight line between the two places of `de` that stand around the value. */
function entreDeux(valeur: number, de: readonly number[], vers: readonly number[]): number {
  const rang = de.findIndex((un, place) => place > 0 && un >= valeur);
  const [debut, fin] = [de[rang - 1]!, de[rang]!];
  return vers[rang - 1]! + ((vers[rang]! - vers[rang - 1]!) * (valeur - debut)) / (fin - debut);
}

/** How large Android draws what is `points` high, or wide, to a reader who wants texts so many times larger. */
export function agrandir(points: number, fois: number): number {
  const taille = Math.abs(points);
  if (fois <= 1 || fois > 2) return points * fois;
  if (taille >= TAILLES.at(-1)!) return points;
  const fixes = COURBES.map((courbe) => courbe.fois);
  const agrandies = COURBES.map(({ tailles }) => entreDeux(taille, TAILLES, tailles));
  return Math.sign(points) * entreDeux(fois, fixes, agrandies);
}
