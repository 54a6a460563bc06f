import { afterEach, expect, test, vi } from 'vitest';
import { adresseDe, CACHE, DOCUMENTS, ecrire, lireLeTexte } from '../../phone/data/files';
import * as partage from '../../phone/sharing/share';
import { leSonEstLa, partagerLeSon } from './share-voice';

const SON = adresseDe(DOCUMENTS, 'voix-essai.m4a');
const TRACE = { son: SON, dateCreation: 'inconnue', livre: { titre: 'Qui ? Moi/Toi' } };

afterEach(() => vi.restoreAllMocks());

test('a voice is shared as a copy that bears the name of its book', async () => {
  const partager = vi.spyOn(partage, 'partagerLeFichier').mockResolvedValue();
  ecrire(SON, 'la voix');
  await partagerLeSon(TRACE);
  const [adresse, options] = partager.mock.calls[0]!;
  expect(adresse).toBe(adresseDe(CACHE, 'Qui Moi Toi · voix.m4a'));
  expect(lireLeTexte(adresse)).toBe('la voix');
  expect(options).toEqual({ type: 'audio/mp4', uti: 'public.mpeg-4-audio', titre: 'Partager le son' });
});

test.each<[string, string | null]>([
  ['no sound', null],
  ['a sound that is gone', adresseDe(DOCUMENTS, 'voix-absente.m4a')],
  ['an address of somewhere else', 'file:///etc/passwd'],
])('%s: nothing is shared', async (_, son) => {
  const partager = vi.spyOn(partage, 'partagerLeFichier').mockResolvedValue();
  expect(leSonEstLa({ son })).toBe(false);
  await partagerLeSon({ ...TRACE, son });
  expect(partager).not.toHaveBeenCalled();
});

test('an empty recording is no voice, and a refused share is no error', async () => {
  ecrire(SON, '');
  expect(leSonEstLa(TRACE)).toBe(false);
  ecrire(SON, 'la voix');
  vi.spyOn(partage, 'partagerLeFichier').mockRejectedValue(new Error('another share is open'));
  await expect(partagerLeSon(TRACE)).resolves.toBeUndefined();
});
