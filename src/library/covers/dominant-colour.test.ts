/*
 * Checks the choice of a cover's main colour on small made-up images, then the ranking of bindings
 * by closeness to a colour.
 */
import { expect, test } from 'vitest';
import { RELIURES_DE_REFERENCE } from '../../design/tokens/roles';
import { couleurDominante, reliuresParProximite } from './dominant-colour';

type Pixel = [r: number, v: number, b: number, opacite?: number];

const BLANC: Pixel = [250, 250, 250];
const ROUGE: Pixel = [200, 40, 40];
const BLEU: Pixel = [40, 40, 200];

/** So many pixels of each colour. */
function image(...couleurs: [number, Pixel][]): Uint8Array {
  // Four bytes a pixel, opaque unless stated.
  return Uint8Array.from(
    couleurs.flatMap(([combien, [r, v, b, opacite = 255]]) => Array(combien).fill([r, v, b, opacite]).flat()),
  );
}

// Near-white weighs a fifth: 60 white pixels count 12 against 40 red, but 90 count 18 against 10.
// Half-transparent red weighs 3 × 128/255, about 1.5, and loses to 2 blue.
test.each<[string, Uint8Array, Pixel | null]>([
  ['the picture, not its white margins', image([60, BLANC], [40, ROUGE]), ROUGE],
  ['white when there is hardly anything else', image([90, BLANC], [10, ROUGE]), BLANC],
  ['white when there is nothing else', image([10, BLANC]), BLANC],
  ['the mean of close shades', image([1, [100, 100, 100]], [1, [127, 127, 127]]), [114, 114, 114]],
  ['what shows through counts for less', image([3, [200, 40, 40, 128]], [2, BLEU]), BLEU],
  ['the first of two equals', image([5, BLEU], [5, ROUGE]), BLEU],
  ['nothing to see', image([5, [200, 40, 40, 0]]), null],
])('%s', (_, pixels, couleur) => {
  // A null expectation passes through `&&` unchanged.
  expect(couleurDominante(pixels)).toEqual(couleur && { r: couleur[0], v: couleur[1], b: couleur[2] });
});

test.each<[string, Pixel, string]>([
  ['red', ROUGE, 'brique ocreBrun bistre prune taupe olive sapin ardoise'],
  ['white', [255, 255, 255], 'olive bistre taupe'],
])('the bindings closest to %s', (_, [r, v, b], ordre) => {
  // Anchored at the start only, so a row may list just the first names.
  expect(reliuresParProximite({ r, v, b }, RELIURES_DE_REFERENCE).join(' ')).toMatch(new RegExp(`^${ordre}`));
});
