import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import * as fichiers from '../../phone/data/files';
import type { VoixGardee } from '../rules/voice';
import { commencerUnePrise, type EtatDeLaPrise } from './take';

const micro = vi.hoisted(() => ({ depuis: null as number | null, prises: 0 }));

vi.mock('../../phone/data/files', { spy: true });
vi.mock('../../phone/voice/sound', () => ({
  estLa: () => true,
  async reglerLeSon() {},
  nouveauMagneto: () => ({
    preparer: () => new Promise((pret) => setTimeout(pret, 200)),
    lancer() {
      micro.depuis = Date.now();
    },
    etat: () => ({ enregistre: micro.depuis !== null, duree: Date.now() - (micro.depuis ?? Date.now()), niveau: -30 }),
    async arreter() {
      micro.depuis = null;
      const adresse = fichiers.adresseDe(fichiers.CACHE, `prise-${++micro.prises}.m4a`);
      fichiers.ecrire(adresse, `prise ${micro.prises}`);
      return adresse;
    },
    lacher() {},
  }),
}));

let gardees: VoixGardee[];
let etat: EtatDeLaPrise;
let prise: ReturnType<typeof commencerUnePrise>;

const sons = () =>
  [fichiers.CACHE, fichiers.DOCUMENTS]
    .flatMap((dossier) => fichiers.lister(dossier).map(({ adresse }) => adresse))
    .filter((adresse) => adresse.endsWith('.m4a'));

beforeEach(() => {
  vi.useFakeTimers();
  for (const son of sons()) fichiers.supprimer(son);
  gardees = [];
  prise = commencerUnePrise({
    onEtat(suivant) {
      etat = suivant;
    },
    onGardee: (voix) => gardees.push(voix),
  });
});

afterEach(async () => {
  prise.quitter();
  await vi.advanceTimersByTimeAsync(1000);
  expect(micro.depuis, 'the microphone is given back').toBeNull();
  expect(sons()).toEqual(gardees.map(({ son }) => son));
  vi.useRealTimers();
});

test('a take that was begun again stops by itself three minutes later', async () => {
  await vi.advanceTimersByTimeAsync(60_000);
  prise.recommencer();
  await vi.advanceTimersByTimeAsync(179_000);
  expect(gardees).toEqual([]);
  await vi.advanceTimersByTimeAsync(5000);
  expect(gardees).toMatchObject([{ dureeSon: 180_000, onde: Array(40).fill(0.5) }]);
});

test('a voice that could not be moved is kept whole at the next press, and once', async () => {
  await vi.advanceTimersByTimeAsync(5200);
  vi.mocked(fichiers.deplacer).mockImplementationOnce(() => {
    throw new Error('No space left.');
  });
  prise.arreter();
  await vi.advanceTimersByTimeAsync(1000);
  expect([etat.echec, gardees]).toEqual(['garder', []]);
  prise.arreter();
  prise.arreter();
  await vi.advanceTimersByTimeAsync(1000);
  expect(gardees).toMatchObject([{ dureeSon: 5000 }]);
});

test('a reader who leaves before the microphone is ready leaves nothing', async () => {
  prise.arreter();
  prise.quitter();
  await vi.advanceTimersByTimeAsync(1000);
  expect(gardees).toEqual([]);
});
