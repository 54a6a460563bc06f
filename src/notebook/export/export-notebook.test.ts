import { afterEach, expect, test, vi } from 'vitest';
import { uneTrace } from '../../../tests/sample-traces';
import { ouvrirUneArchive } from '../../phone/data/archive';
import { adresseDe, CACHE, DOCUMENTS, ecrire, lister } from '../../phone/data/files';
import * as image from '../../phone/pictures/image';
import { nomDeLExport } from '../rules/export-choices';
import { exporterDesTraces } from './export-notebook';

vi.mock('../../phone/pictures/image', { spy: true });
vi.mock('../../design/tokens/font-files', () => ({ FACES: {} }));

afterEach(() => {
  vi.clearAllMocks();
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

test.each([
  [100, 1080],
  [400, 540],
  [900, 480],
])('%i photos are printed at most %i pixels high, and their copies are deleted', async (combien, cote) => {
  expect(await exporterDesTraces(desPhotos(combien), 'pdf')).toMatchObject({ reussi: true, pasJoints: { photos: 0 } });
  expect(vi.mocked(image.refaire).mock.calls.map(([, { auPlus }]) => auPlus)).toEqual(Array(combien).fill(cote));
  expect(lister(CACHE).filter(({ adresse }) => adresse.endsWith('.jpeg'))).toEqual([]);
});
