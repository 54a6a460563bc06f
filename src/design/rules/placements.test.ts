import { expect, test } from 'vitest';
import { etatDEntreeDeMenu, placeDuMenuAuContact, placeDuPointSurLeRond } from './placements';

const ECRAN = { largeurEcran: 400, hauteurEcran: 800, hauteurMenu: 150 };

test.each([
  ['below', { x: 8, y: 100, largeur: 100, hauteur: 40 }, ECRAN, { haut: 144, gauche: 16, largeurMinimale: 100 }],
  ['above, near the bottom', { x: 300, y: 700, largeur: 80, hauteur: 40 }, ECRAN, { haut: 546, droite: 20 }],
  [
    'below until it is measured',
    { x: 0, y: 700, largeur: 80, hauteur: 40 },
    { ...ECRAN, hauteurMenu: 0 },
    { haut: 744 },
  ],
  [
    'against the bottom when neither side fits',
    { x: 0, y: 100, largeur: 80, hauteur: 40 },
    { largeurEcran: 400, hauteurEcran: 300, hauteurMenu: 250 },
    { haut: 34 },
  ],
  [
    'against the top when it is taller than the screen',
    { x: 0, y: 100, largeur: 80, hauteur: 40 },
    { largeurEcran: 400, hauteurEcran: 300, hauteurMenu: 500 },
    { haut: 16 },
  ],
  [
    'on the left when what was touched is in the middle',
    { x: 150, y: 0, largeur: 100, hauteur: 9 },
    ECRAN,
    { gauche: 150 },
  ],
])('a menu opens %s', (_, ancre, ecran, place) => {
  expect(placeDuMenuAuContact({ ancre, ...ecran })).toMatchObject(place);
});

test('a menu without anything touched has no place', () => {
  expect(placeDuMenuAuContact({ ancre: null, ...ECRAN })).toBeNull();
});

test('the dot sits on the rim of the circle', () => {
  expect(placeDuPointSurLeRond(56, 18, 2)).toEqual({ left: 36.8, top: -2.8 });
  expect(placeDuPointSurLeRond(72, 22, 2)).toEqual({ left: 48.5, top: -2.5 });
});

test('a reason blocks a menu entry, whatever it does', () => {
  expect(etatDEntreeDeMenu({ raison: 'Il a encore des livres.', destructif: true })).toBe('empechee');
  expect(etatDEntreeDeMenu({ raison: '', destructif: true })).toBe('destructive');
  expect(etatDEntreeDeMenu()).toBe('ordinaire');
});
