import { expect, test } from 'vitest';
import { codeMontre, partieMontree } from './preview';

const ECRAN = { width: 400, height: 800 };
const cotes = (width: number, height: number) => ({ width, height });
const partie = (originX: number, originY: number, width: number, height: number) => ({
  originX,
  originY,
  width,
  height,
});

test.each([
  ['a view as tall as the screen loses both sides', cotes(3000, 4000), ECRAN, partie(500, 0, 2000, 4000)],
  ['a wide view loses the top and the bottom', cotes(3000, 4000), cotes(400, 200), partie(0, 1250, 3000, 1500)],
  ['a phone held sideways shows a wide photo', cotes(4000, 3000), ECRAN, partie(0, 500, 4000, 2000)],
  ['a photo that showed whole stays whole', cotes(400, 800), ECRAN, partie(0, 0, 400, 800)],
  ['an odd size stays inside the photo', cotes(3001, 4001), cotes(392, 850), partie(578, 0, 1845, 4001)],
])('%s', (_, photo, vue, attendue) => {
  expect(partieMontree(photo, vue, ECRAN)).toEqual(attendue);
});

test.each([
  ['in the middle', { x: 100, y: 300 }, cotes(200, 100), true],
  ['cut by the edge', { x: 350, y: 300 }, cotes(200, 100), true],
  ['beyond the right edge', { x: 400, y: 300 }, cotes(100, 100), false],
  ['beyond the left edge', { x: -110, y: 300 }, cotes(100, 100), false],
  ['under the view', { x: 100, y: 810 }, cotes(100, 100), false],
  ['somewhere, the phone can’t tell where', { x: 0, y: 0 }, cotes(0, 0), true],
])('a code %s', (_, origin, size, montre) => {
  expect(codeMontre({ origin, size }, ECRAN)).toBe(montre);
});
