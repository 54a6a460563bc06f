import { deflateSync } from 'node:zlib';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import { lireLesOctets } from '../../phone/data/files';
import { couverturesATeinter } from '../../store/shelves/cover-tints';
import { ordreDesReliuresDe, teinterLesCouvertures } from './tint-covers';

const telephone = vi.hoisted(() => ({ dessine: true }));

/** A phone that takes a while to shrink a picture. Here a picture is a file of three bytes, its one colour. */
vi.mock('../../phone/pictures/image', () => ({
  estLa: () => telephone.dessine,
  refaire: async (adresse: string) => {
    await new Promise((fini) => setTimeout(fini, 5));
    const couleur = lireLesOctets(adresse);
    if (couleur.length !== 3) throw new Error('Not a picture.');
    return { adresse: '', largeur: 1, hauteur: 1, base64: pngDUnPixel(couleur) };
  },
}));

function pngDUnPixel(couleur: Uint8Array): string {
  const donnees = deflateSync(Uint8Array.of(0, ...couleur));
  const entete = [0, 0, 0, 13, ...Buffer.from('IHDR'), 0, 0, 0, 1, 0, 0, 0, 1, 8, 2, 0, 0, 0, 0, 0, 0, 0];
  const signature = [137, 80, 78, 71, 13, 10, 26, 10];
  return Buffer.from([...signature, ...entete, 0, 0, 0, donnees.length, ...Buffer.from('IDAT'), ...donnees]).toString(
    'base64',
  );
}

const IMAGES: Record<string, number[]> = { rouge: [200, 40, 40], bleu: [63, 79, 99], illisible: [0] };
const adresse = (image: string) => `https://couvertures.test/${image}.jpg`;
const demandees: string[] = [];

beforeEach(() => {
  telephone.dessine = true;
  viderLaBibliotheque();
  demandees.length = 0;
  vi.stubGlobal('fetch', async (demandee: string) => {
    const [, image = ''] = /([a-z]+)\.jpg\?default=false$/.exec(demandee) ?? [];
    demandees.push(image);
    const octets = IMAGES[image];
    return new Response(octets && Uint8Array.from(octets), { status: octets ? 200 : 404 });
  });
});
afterEach(() => void vi.unstubAllGlobals());

test('a cover gets its colours once; one that fails waits for the next launch', async () => {
  for (const image of ['rouge', 'absente', 'illisible']) unLivre({ titre: image, couverture: adresse(image) });
  unLivre({ titre: 'Sans image' });
  expect(await teinterLesCouvertures()).toBe(1);
  expect(couverturesATeinter().map(({ source }) => source)).toEqual(['absente', 'illisible'].map(adresse));

  demandees.length = 0;
  expect(await teinterLesCouvertures()).toBe(0);
  expect(demandees).toEqual([]);
});

test('covers asked for at the same time keep each their own colours', async () => {
  const teintes = await Promise.all(['rouge', 'bleu'].map((image) => ordreDesReliuresDe(adresse(image))));
  expect(teintes.map((teinte) => teinte?.ordre[0])).toEqual(['brique', 'ardoise']);
});

test('a phone that can’t shrink pictures leaves the covers alone', async () => {
  telephone.dessine = false;
  unLivre({ couverture: adresse('rouge') });
  expect(await teinterLesCouvertures()).toBe(0);
  expect(demandees).toEqual([]);
});
