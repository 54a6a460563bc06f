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
