import { type Couleur, rvbDe } from '../../design/rules/contrast';

/** From here on, a pixel is paper rather than picture. */
export const PRESQUE_BLANC = 225;
export const PRESQUE_NOIR = 30;
/** Paper and ink say little of a cover, unless there is nothing else on it. */
export const POIDS_DES_EXTREMES = 0.2;

/** The mean of the most present family of colours; null when nothing can be seen. */
export function couleurDominante(pixels: Uint8Array | null | undefined): Couleur | null {
  const familles = new Map<number, Couleur & { poids: number }>();
  const octets = pixels ?? new Uint8Array();
  for (let i = 0; i + 3 < octets.length; i += 4) {
    const [r, v, b, opacite] = [octets[i]!, octets[i + 1]!, octets[i + 2]!, octets[i + 3]!];
    if (opacite === 0) continue;
    const extreme = Math.min(r, v, b) >= PRESQUE_BLANC || Math.max(r, v, b) <= PRESQUE_NOIR;
    const poids = (opacite / 255) * (extreme ? POIDS_DES_EXTREMES : 1);
    const cle = ((r >> 5) << 6) | ((v >> 5) << 3) | (b >> 5);
    const famille = familles.get(cle) ?? { r: 0, v: 0, b: 0, poids: 0 };
    famille.r += r * poids;
    famille.v += v * poids;
    famille.b += b * poids;
    famille.poids += poids;
    familles.set(cle, famille);
  }
  let gagnante: (Couleur & { poids: number }) | null = null;
  for (const famille of familles.values()) if (famille.poids > (gagnante?.poids ?? 0)) gagnante = famille;
  if (!gagnante) return null;
  const { r, v, b, poids } = gagnante;
  return { r: Math.round(r / poids), v: Math.round(v / poids), b: Math.round(b / poids) };
}

/** The names of a table of colours, the closest to this one first. Eyes tell greens apart best. */
export function reliuresParProximite<N extends string>(
  couleur: Couleur | null | undefined,
  table: Readonly<Record<N, string>>,
): N[] {
  if (!couleur) return [];
  const distance = (nom: N) => {
    const { r, v, b } = rvbDe(`#${table[nom].replace('#', '')}`)!;
    return 2 * (couleur.r - r) ** 2 + 4 * (couleur.v - v) ** 2 + 3 * (couleur.b - b) ** 2;
  };
  return (Object.keys(table) as N[])
    .map((nom) => ({ nom, ecart: distance(nom) }))
    .sort((a, b) => a.ecart - b.ecart)
    .map(({ nom }) => nom);
}
