import { describe, expect, test } from 'vitest';
import { LOGOTYPE, OUVERTURE, TRACE_DU_TITRE_DE_LA_LETTRE, TRACE_G } from './paths';

type Point = readonly [x: number, y: number];

/** The contours of a path made of M, L, Q and Z, each curve cut into short lines. */
function contours(trace: string): Point[][] {
  const tous: Point[][] = [];
  for (const [, commande, suite = ''] of trace.matchAll(/([MLQZ])([^MLQZ]*)/g)) {
    const [x = 0, y = 0, finX = 0, finY = 0] = suite.split(' ').map(Number);
    if (commande === 'M') tous.push([]);
    const contour = tous.at(-1) ?? [];
    if (commande === 'M' || commande === 'L') contour.push([x, y]);
    if (commande === 'Q') {
      const [departX, departY] = contour.at(-1) ?? [0, 0];
      for (const t of [0.25, 0.5, 0.75, 1]) {
        const [a, b, c] = [(1 - t) ** 2, 2 * t * (1 - t), t ** 2];
        contour.push([a * departX + b * x + c * finX, a * departY + b * y + c * finY]);
      }
    }
  }
  return tous;
}

function boite(trace: string): [gauche: number, haut: number, largeur: number, hauteur: number] {
  const points = contours(trace).flat();
  const xs = points.map(([x]) => x);
  const ys = points.map(([, y]) => y);
  const [gauche, haut] = [Math.min(...xs), Math.min(...ys)];
  return [gauche, haut, Math.max(...xs) - gauche, Math.max(...ys) - haut];
}

function distance([x, y]: Point, [ax, ay]: Point, [bx, by]: Point): number {
  const longueur = (bx - ax) ** 2 + (by - ay) ** 2;
  const part = Math.min(1, Math.max(0, ((x - ax) * (bx - ax) + (y - ay) * (by - ay)) / longueur));
  return Math.hypot(x - ax - part * (bx - ax), y - ay - part * (by - ay));
}

/** How often the contour turns around a point: never, for a point outside the ink. */
function tours([x, y]: Point, contour: Point[]): number {
  return contour.reduce((total, [ax, ay], rang) => {
    const [bx, by] = contour[(rang + 1) % contour.length] ?? [ax, ay];
    const cote = (bx - ax) * (y - ay) - (x - ax) * (by - ay);
    if (ay <= y && by > y && cote > 0) return total + 1;
    if (by <= y && ay > y && cote < 0) return total - 1;
    return total;
  }, 0);
}

const PLUME = OUVERTURE.plume.map((trait) => ({ ...trait, points: contours(trait.d)[0] ?? [] }));

describe('drawings of the brand', () => {
  test.each([
    ['the brand letter', TRACE_G.d, TRACE_G.viewBox],
    ['the brand letter in the name', LOGOTYPE.g, '82.14 -106.49 136.61 146.41'],
    ['the name', LOGOTYPE.lettres + LOGOTYPE.g, LOGOTYPE.viewBox],
    ['the title of the Sunday letter', TRACE_DU_TITRE_DE_LA_LETTRE.d, TRACE_DU_TITRE_DE_LA_LETTRE.viewBox],
  ])('%s fills its box', (_, trace, attendue) => {
    const ecarts = attendue.split(' ').map((mesure, rang) => Math.abs(Number(mesure) - (boite(trace)[rang] ?? 0)));
    expect(Math.max(...ecarts)).toBeLessThan(0.1);
  });

  test.each(PLUME.map((trait) => [trait.nom, trait] as const))('the pen line "%s" tells its length', (_, trait) => {
    const longueur = trait.points.reduce((somme, [x, y], rang) => {
      const [avantX, avantY] = trait.points[rang - 1] ?? [x, y];
      return somme + Math.hypot(x - avantX, y - avantY);
    }, 0);
    expect(longueur).toBeCloseTo(trait.longueur, 2);
  });

  test('once its lines are drawn, the pen has uncovered the whole letter', () => {
    const [contour = []] = contours(TRACE_G.d);
    const encre = [...contour];
    for (let x = 43; x < 356; x += 3)
      for (let y = 185; y < 521; y += 3) if (tours([x, y], contour) !== 0) encre.push([x, y]);
    const cachee = encre.filter((point) =>
      PLUME.every(({ points, largeur }) =>
        points.slice(1).every((fin, rang) => distance(point, points[rang] ?? fin, fin) > largeur / 2),
      ),
    );
    expect(encre.length).toBeGreaterThan(1000);
    expect(cachee).toEqual([]);
  });
});
