import { expect, test } from 'vitest';
import { pasDeDefilement, placeDansLAccueil, positionsDeLAccueil } from './section-geometry';

const BOITES = {
  lecture: { x: 0, y: 26, w: 350, h: 180 },
  envies: { x: 0, y: 232, w: 170, h: 52 },
  cartographie: { x: 180, y: 232, w: 170, h: 52 },
  nouveauxVenus: { x: 0, y: 310, w: 350, h: 80 },
};

test('rows are stacked with their own gaps, and the two buttons share one', () => {
  const ordre = ['lecture', 'cartographie', 'envies', 'trouver', 'pile'];
  expect(positionsDeLAccueil({ boites: BOITES, ordre, largeur: 350 })).toEqual({
    lecture: { x: 0, y: 26 },
    cartographie: { x: 0, y: 232 },
    envies: { x: 180, y: 232 },
    trouver: { x: 0, y: 294 },
    pile: { x: 0, y: 330 },
  });
});

test.each([
  ['on the left of the other button', 'envies', 100, 260, 'lecture envies cartographie nouveauxVenus'],
  ['on its right', 'envies', 200, 260, 'lecture cartographie envies nouveauxVenus'],
  ['just below it, without pairing', 'envies', 100, 290, 'lecture cartographie nouveauxVenus envies'],
  ['just above it, without pairing', 'envies', 100, 220, 'envies lecture cartographie nouveauxVenus'],
  ['down to the middle of the next row', 'lecture', 175, 258, 'lecture envies cartographie nouveauxVenus'],
  ['past both buttons at once', 'lecture', 175, 259, 'envies cartographie lecture nouveauxVenus'],
])('a section is held %s', (_, cle, x, y, ordre) => {
  const visibles = Object.keys(BOITES);
  expect(placeDansLAccueil({ boites: BOITES, visibles, cle, centre: { x, y }, milieu: 175 }).join(' ')).toBe(ordre);
});

test('the page scrolls faster as the finger nears an edge', () => {
  const pas = [0, 150, 200, 744, 754, 794, 900].map((doigt) => pasDeDefilement(doigt, { haut: 100, bas: 800 }));
  expect(pas).toEqual([-8, -4, 0, 0, 2, 8, 8]);
});
