import { expect, test } from 'vitest';
import { PAYS_PAR_CONTINENT } from '../../store/rules/countries';
import { ecarterLesDisques, laCarteDuMonde } from './world-map';
import { FOND_DE_CARTE, POSITIONS_DES_PAYS } from './world-map-tables';

const TOUS = Object.values(PAYS_PAR_CONTINENT).flat();

const carteDe = (comptes: Record<string, number>, largeur = 300) =>
  laCarteDuMonde({ pays: Object.entries(comptes).map(([nom, total]) => ({ nom, total, lus: total - 1 })), largeur });

test('every country that an author can have has its place', () => {
  expect(Object.keys(POSITIONS_DES_PAYS).sort()).toEqual([...TOUS].sort());
  expect(FOND_DE_CARTE.points).toHaveLength(557);
});

test('a disc grows with its books, and the large ones carry their count', () => {
  const { disques, dit } = carteDe({ Atlantide: 25, Japon: 9, Brésil: 1 });
  expect(disques).toMatchObject([
    { nom: 'Japon', r: 6, nombre: '9', x: expect.closeTo(264, 0), y: expect.closeTo(32, 0) },
    { nom: 'Brésil', r: 2, nombre: null },
  ]);
  expect(dit).toBe('Carte du monde, un disque par pays : Japon 9 livres dont 8 lus, Brésil 1 livre');
  expect(carteDe({}).dit).toBe('Carte du monde');
});

test.each([25, 328, 3282, 12_000])('a count of %s stays within its disc', (total) => {
  const { corps, r } = carteDe({ France: total }).disques[0]!;
  const chasseDUnChiffre = 0.62;
  expect(String(total).length * chasseDUnChiffre * corps).toBeLessThan(2 * r);
});

test('neighbours stand side by side, the smaller having given way', () => {
  const [france, belgique] = carteDe({ France: 25, Belgique: 4 }).disques;
  const entre = (a: typeof france, b: typeof france) => Math.hypot(a!.x - b!.x, a!.y - b!.y);
  expect(entre(france, belgique) - france!.r - belgique!.r).toBeCloseTo(1.5, 0);
  expect(entre(france, carteDe({ France: 25 }).disques[0])).toBeLessThan(
    entre(belgique, carteDe({ Belgique: 4 }).disques[0]),
  );
});

test.each<[string, (rang: number) => number]>([
  ['a few with many books', (rang) => Math.ceil(200 / (rang + 1))],
  ['one book each', () => 1],
])('all countries, %s, stay on the map and come to rest', (_, combien) => {
  const { disques, largeur, hauteur } = carteDe(Object.fromEntries(TOUS.map((pays, rang) => [pays, combien(rang)])));
  expect(disques.filter(({ x, y, r }) => x >= r && x <= largeur - r && y >= r && y <= hauteur - r)).toHaveLength(197);

  const cellule = largeur / FOND_DE_CARTE.colonnes / FOND_DE_CARTE.pasDegres;
  const chezEux = disques.map((disque) => {
    const [longitude, latitude] = POSITIONS_DES_PAYS[disque.nom]!;
    return { ...disque, x0: (longitude + 170) * cellule, y0: (74 - latitude) * cellule };
  });
  const apres = (tours: number) => ecarterLesDisques(structuredClone(chezEux), largeur, hauteur, { tours });
  const [avant, ensuite] = [apres(600), apres(601)];
  expect(
    Math.max(...avant.map(({ x, y }, rang) => Math.hypot(x - ensuite[rang]!.x, y - ensuite[rang]!.y))),
  ).toBeLessThan(0.5);
});

/** Each round looks at every pair, one after the other. */
function ecarterSansRaccourci(disques: { x0: number; y0: number; r: number }[], largeur: number, hauteur: number) {
  const places = disques.map(({ x0, y0, r }) => ({ x0, y0, r, x: x0, y: y0 }));
  for (let tour = 0; tour < 600; tour += 1) {
    places.forEach((a, rang) => {
      for (const b of places.slice(rang + 1)) {
        const [dx, dy] = [b.x - a.x, b.y - a.y];
        const manque = a.r + b.r + 1.5 - Math.hypot(dx, dy);
        if (manque <= 0) continue;
        const pousser = (disque: typeof a, part: number) => {
          disque.x += (dx / Math.hypot(dx, dy)) * manque * part;
          disque.y += (dy / Math.hypot(dx, dy)) * manque * part;
        };
        pousser(a, -b.r / (a.r + b.r));
        pousser(b, a.r / (a.r + b.r));
      }
    });
    for (const disque of places) {
      const { x, y, x0, y0, r } = disque;
      disque.x = Math.max(r, Math.min(largeur - r, x + (x0 - x) * 0.02));
      disque.y = Math.max(r, Math.min(hauteur - r, y + (y0 - y) * 0.02));
    }
  }
  return places;
}

test.each([2, 4, 9])('a crowd of discs (%i) settles as if every pair were looked at in each round', (graine) => {
  const foule = Array.from({ length: 60 }, (_, rang) => ({
    x0: 100 + ((rang * graine * 37) % 50),
    y0: 40 + ((rang * graine * 23) % 31),
    x: 0,
    y: 0,
    r: 1 + ((rang * 7) % 5),
  }));
  const attendues = ecarterSansRaccourci(foule, 300, 110);
  const ecarts = ecarterLesDisques(foule, 300, 110).map(({ x, y }, rang) =>
    Math.hypot(x - attendues[rang]!.x, y - attendues[rang]!.y),
  );
  expect(Math.max(...ecarts)).toBeLessThan(0.1);
});
