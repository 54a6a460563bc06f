import { deflateSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { lirePng, octetsDepuisBase64 } from './png';

const SIGNATURE = [137, 80, 78, 71, 13, 10, 26, 10];

function morceau(type: string, donnees: Uint8Array | number[]): number[] {
  const longueur = [...new Uint8Array(new Uint32Array([donnees.length]).buffer)].reverse();
  // The check sum is wrong on purpose: nobody reads it.
  return [...longueur, ...Buffer.from(type), ...donnees, 1, 2, 3, 4];
}

interface Fichier {
  profondeur?: number;
  /** 2: red, green, blue; 6: with opacity. */
  type?: number;
  entrelacement?: number;
  largeur?: number;
  /** Each with its filter first. */
  lignes: number[][];
}

function png({ profondeur = 8, type = 2, entrelacement = 0, largeur = 2, lignes }: Fichier): Uint8Array {
  const entete = [0, 0, 0, largeur, 0, 0, 0, lignes.length, profondeur, type, 0, 0, entrelacement];
  const donnees = deflateSync(Uint8Array.from(lignes.flat()));
  return Uint8Array.from([
    ...SIGNATURE,
    ...morceau('IHDR', entete),
    ...morceau('gAMA', [0, 0, 0, 1]),
    // In two pieces, as large pictures come.
    ...morceau('IDAT', donnees.subarray(0, 5)),
    ...morceau('IDAT', donnees.subarray(5)),
    ...morceau('IEND', []),
  ]);
}

test('every filter gives the colours back', () => {
  const lignes = [
    [0, 10, 20, 30, 40, 50, 60],
    [1, 10, 20, 30, 30, 30, 30],
    [2, 0, 0, 0, 250, 0, 0],
    [3, 5, 10, 15, 5, 5, 5],
    [4, 1, 1, 1, 1, 1, 1],
  ];
  expect(lirePng(png({ lignes }))).toEqual({
    largeur: 2,
    hauteur: 5,
    pixels: Uint8Array.from(
      [
        [10, 20, 30, 255, 40, 50, 60, 255],
        [10, 20, 30, 255, 40, 50, 60, 255],
        [10, 20, 30, 255, 34, 50, 60, 255],
        [10, 20, 30, 255, 27, 40, 50, 255],
        [11, 21, 31, 255, 28, 41, 51, 255],
      ].flat(),
    ),
  });
});

test('opacity is kept', () => {
  expect(lirePng(png({ type: 6, largeur: 1, lignes: [[0, 1, 2, 3, 128]] }))?.pixels).toEqual(
    Uint8Array.of(1, 2, 3, 128),
  );
});

const UNE_LIGNE = [[0, 1, 2, 3, 4, 5, 6]];
const ENTIERE = png({ lignes: UNE_LIGNE });

test.each<[string, Uint8Array]>([
  ['a palette', png({ type: 3, lignes: UNE_LIGNE })],
  ['greys', png({ type: 0, lignes: UNE_LIGNE })],
  ['16 bits', png({ profondeur: 16, lignes: UNE_LIGNE })],
  ['interlaced', png({ entrelacement: 1, lignes: UNE_LIGNE })],
  ['an unknown filter', png({ lignes: [[5, 1, 2, 3, 4, 5, 6]] })],
  ['a byte missing', png({ lignes: [[0, 1, 2, 3, 4, 5]] })],
  ['no picture', Uint8Array.from([...SIGNATURE, ...morceau('IHDR', [0, 0, 0, 1, 0, 0, 0, 1, 8, 2, 0, 0, 0])])],
  ['a header cut short', ENTIERE.subarray(0, 20)],
  ['a picture cut short', ENTIERE.subarray(0, 60)],
  // Taken as signed, this length would send the reader back to where it was, for ever.
  ['a length past four billion', Uint8Array.from([...SIGNATURE, 255, 255, 255, 244, 65, 66, 67, 68, 0, 0, 0, 0])],
  ['a JPEG', Uint8Array.of(255, 216, 255, 224)],
  ['nothing', new Uint8Array()],
])('not read: %s', (_, fichier) => {
  expect(lirePng(fichier)).toBeNull();
});

test.each<[string, string, number[]]>([
  ['padded, on several lines', 'AQID\nBA==', [1, 2, 3, 4]],
  ['without padding', 'AQIDBA', [1, 2, 3, 4]],
  ['a data address', 'data:image/png;base64,AQID', [1, 2, 3]],
  ['one sign too many', 'AQIDB', [1, 2, 3]],
])('base 64: %s', (_, texte, octets) => {
  expect([...octetsDepuisBase64(texte)]).toEqual(octets);
});
