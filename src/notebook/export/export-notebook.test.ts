import { afterEach, expect, test, vi } from 'vitest';
import { uneTrace } from '../../../tests/sample-traces';
import { ouvrirUneArchive } from '../../phone/data/archive';
import { adresseDe, CACHE, DOCUMENTS, ecrire, lister, taille } from '../../phone/data/files';
import * as image from '../../phone/pictures/image';
import { nomDeLExport } from '../rules/export-choices';
import { exporterDesTraces } from './export-notebook';

vi.mock('../../phone/pictures/image', { spy: true });
vi.mock('../../design/tokens/font-files', () => ({ FACES: {} }));

afterEach(() => {
  vi.resetAllMocks();
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = undefined;
});

function desPhotos(combien: number) {
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = { reponses: { pdf: true, image: (octets) => octets } };
  return Array.from({ length: combien }, (_, rang) => {
    const photo = adresseDe(DOCUMENTS, `page-${rang}.jpg`);
    ecrire(photo, new Uint8Array(1000).fill(rang));
    return uneTrace({ id: `C-${rang}`, type: 'photo', photo });
  });
}

test('hundreds of photos reach the archive, each under its own name', async () => {
  const resultat = await exporterDesTraces(desPhotos(300), 'tableur');
  expect(resultat).toMatchObject({ reussi: true, pasJoints: { photos: 0, voix: 0 } });
  const archive = ouvrirUneArchive(adresseDe(CACHE, `${nomDeLExport()}.zip`));
  expect(archive.noms).toHaveLength(301);
  expect(archive.lire(`${nomDeLExport()}/photos/page-250.jpg`)).toEqual(new Uint8Array(1000).fill(250));
});

const MEGAOCTET = 1_000_000;

/** By its name, what each photo weighs 1080 pixels high. The phone can't remake one called "entière". */
function desPhotosDe(poids: Record<string, number>) {
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = { reponses: { pdf: true } };
  const traces = Object.entries(poids).map(([nom, octets]) => {
    const photo = adresseDe(DOCUMENTS, `${nom}.jpg`);
    ecrire(photo, new Uint8Array(octets));
    return uneTrace({ id: nom, type: 'photo', photo });
  });
  const hauteurs = new Map(traces.map(({ photo }) => [photo, 1080]));
  vi.mocked(image.refaire).mockImplementation(async (adresse, { auPlus = 1080 }) => {
    if (adresse.includes('enti')) throw new Error('Not a picture.');
    const copie = adresseDe(CACHE, `copie-${hauteurs.size}.jpeg`);
    ecrire(copie, new Uint8Array(taille(adresse) * (auPlus / hauteurs.get(adresse)!) ** 1.3));
    hauteurs.set(copie, auPlus);
    return { adresse: copie, largeur: 1, hauteur: auPlus };
  });
  return traces;
}

/** What each photo weighs in the page that was printed. */
function photosImprimees(): number[] {
  const [page = ''] = globalThis.__PAGELIN_TELEPHONE_DU_BANC__?.gardes?.pdf ?? [];
  expect(Buffer.byteLength(page)).toBeLessThanOrEqual(15 * MEGAOCTET);
  return [...page.matchAll(/src="data:image\/jpeg;base64,([^"]+)"/g)].map(([, contenu]) => atob(contenu!).length);
}

test('photos that fit are printed as they are, and their copies are deleted', async () => {
  const traces = desPhotosDe({ une: 5 * MEGAOCTET, deux: 6 * MEGAOCTET, entière: 1000 });
  expect(await exporterDesTraces(traces, 'pdf')).toMatchObject({
    reussi: true,
    pasJoints: { photos: 0 },
    photosPetites: false,
  });
  expect(photosImprimees()).toEqual([6 * MEGAOCTET, 1000, 5 * MEGAOCTET]);
  expect(lister(CACHE).filter(({ adresse }) => adresse.endsWith('.jpeg'))).toEqual([]);
});

test('where they don’t fit, heavy photos share what the light ones leave, and one that stays too heavy is told', async () => {
  const traces = desPhotosDe({
    légère: MEGAOCTET,
    lourde: 9 * MEGAOCTET,
    énorme: 20 * MEGAOCTET,
    entière: 8 * MEGAOCTET,
  });
  expect(await exporterDesTraces(traces, 'pdf')).toMatchObject({ reussi: true, pasJoints: { photos: 1 } });
  const [legere, ...autres] = photosImprimees().sort((a, b) => a - b);
  expect(legere).toBe(MEGAOCTET);
  expect(autres).toHaveLength(2);
  for (const une of autres) expect(une).toBeGreaterThan(2.5 * MEGAOCTET);
});

test.each([
  ['that can still be read are called small by nobody', 13, false],
  ['that can’t be read any more are told as small', 30, true],
])('photos made to fit %s', async (_, combien, photosPetites) => {
  const poids = Object.fromEntries(Array.from({ length: combien }, (_, rang) => [`page-${rang}`, MEGAOCTET]));
  expect(await exporterDesTraces(desPhotosDe(poids), 'pdf')).toMatchObject({ reussi: true, photosPetites });
  expect(photosImprimees()).toHaveLength(combien);
});

test('a notebook whose texts alone are too heavy isn’t printed', async () => {
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = { reponses: { pdf: true } };
  // Fewer letters than bytes.
  const traces = [uneTrace({ texte: 'é'.repeat(7.6 * MEGAOCTET) })];
  expect(await exporterDesTraces(traces, 'pdf')).toEqual({
    reussi: false,
    message: 'Le PDF n’a pas pu se fabriquer.',
  });
  expect(globalThis.__PAGELIN_TELEPHONE_DU_BANC__?.gardes).toBeUndefined();
});
