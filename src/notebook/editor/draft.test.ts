import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import * as fichiers from '../../phone/data/files';
import { jeterLesPhotos } from '../../store/files/photos-and-sounds';
import { chargerLeCarnetDuLivre } from '../../store/notebook/trace-reading';
import { rendreUneTrace, supprimerDuCarnet } from '../../store/notebook/traces';
import { retranscriptionEnCours, retranscrire } from '../voice/transcription-queue';
import { type EtatDeLaSaisie, nouveauBrouillon, nouvelleSaisie } from './draft';

vi.mock('../../phone/device/system', () => ({ SYSTEME: { nom: 'android', version: 34, langue: 'fr-FR' } }));
vi.mock('../../phone/data/files', { spy: true });

const { CACHE, DOCUMENTS } = fichiers;

let livre: string;
let etat: EtatDeLaSaisie;
let saisie: ReturnType<typeof nouvelleSaisie>;
let faits = 0;

function unFichier(dossier: string, extension: string): string {
  const adresse = fichiers.adresseDe(dossier, `fait-${++faits}.${extension}`);
  fichiers.ecrire(adresse, 'x');
  return adresse;
}

const unePhoto = () => unFichier(CACHE, 'jpg');
const uneVoix = () => ({ son: unFichier(DOCUMENTS, 'm4a'), dureeSon: 2000, onde: [0.5] });
const traces = () => chargerLeCarnetDuLivre(livre);
const laisserEntendre = () => vi.advanceTimersByTimeAsync(1000);

const presents = () =>
  [CACHE, DOCUMENTS]
    .flatMap((dossier) => fichiers.lister(dossier).map(({ adresse }) => adresse))
    .filter((adresse) => /\.(jpg|m4a)$/.test(adresse))
    .sort();

const cites = () =>
  traces()
    .flatMap(({ photo, son }) => [photo, son].filter(Boolean))
    .sort();

function choisirUnePhoto(): Promise<boolean> {
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__!.reponses!['picture-picker'] = unePhoto();
  return saisie.choisirLaPhoto();
}

function sansPlace(fois: number): void {
  for (let reste = fois; reste > 0; reste -= 1) {
    vi.mocked(fichiers.deplacer).mockImplementationOnce(() => {
      throw new Error('No space left.');
    });
  }
}

beforeEach(() => {
  vi.useFakeTimers();
  viderLaBibliotheque();
  jeterLesPhotos(presents());
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = { reponses: { speech: { morceaux: ['Entendu.'] } } };
  livre = unLivre();
  saisie = nouvelleSaisie({
    onGardee() {},
    arreterLaVoix() {},
  });
  saisie.suivre(() => {
    etat = saisie.etat();
  });
});

afterEach(async () => {
  saisie.abandonner();
  await vi.runAllTimersAsync();
  vi.useRealTimers();
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = undefined;
  expect(presents()).toEqual(cites());
});

test('after any order of gestures, the files on the phone are those that traces cite', async () => {
  let graine = 7;
  const auHasard = <T>(choses: readonly T[]): T | undefined => {
    graine = (graine * 48_271) % 2_147_483_647;
    return choses[graine % choses.length];
  };
  const gestes = [
    () => saisie.commencer(livre, auHasard(['photo', 'voix', 'note'] as const)!),
    () => saisie.ecrire('texte', 'Un mot'),
    () => saisie.photoPrise(unePhoto()),
    choisirUnePhoto,
    () => etat.entree?.type === 'voix' && saisie.poserLaVoix(uneVoix()),
    () => saisie.enregistrer(),
    () => saisie.enregistrer(),
    () => saisie.abandonner(),
    () => traces().length > 0 && saisie.reprendre(auHasard(traces())!),
    () => {
      if (etat.entree) return;
      const partie = supprimerDuCarnet(auHasard(traces())?.id ?? '');
      if (auHasard([true, false])) rendreUneTrace(partie.souvenir);
      else jeterLesPhotos(partie.fichiers);
    },
  ];
  saisie.commencer(livre, 'photo');
  const gardes = new Set<unknown>();
  for (let pas = 0; pas < 1500; pas += 1) {
    await auHasard(gestes)!();
    if (!etat.entree) expect(presents()).toEqual(cites());
    for (const fichier of cites()) gardes.add(fichier);
  }
  expect(gardes.size).toBeGreaterThan(15);
});

test('a picture that comes after its draft has closed goes into no other', async () => {
  saisie.commencer(livre, 'photo');
  const choix = choisirUnePhoto();
  saisie.commencer(livre, 'photo');
  expect([await choix, etat.entree?.photo, presents()]).toEqual([false, '', []]);
});

test('a draft whose picture never comes waits for the one that the reader is taking', () => {
  saisie.retrouver(nouveauBrouillon(livre, 'photo'));
  saisie.ouvrirLAppareil();
  saisie.photoRetrouvee('');
  saisie.photoPrise(unePhoto());
  saisie.enregistrer();
  expect(traces()).toHaveLength(1);
});

test('a photo that stays in the cache is not saved there, and a second press saves nothing twice', () => {
  saisie.commencer(livre, 'photo');
  sansPlace(2);
  saisie.photoPrise(unePhoto());
  saisie.enregistrer();
  expect([traces(), etat.manque, presents()]).toEqual([[], null, [etat.entree?.photo]]);
  saisie.enregistrer();
  saisie.enregistrer();
  expect(traces().map(({ photo }) => photo?.startsWith(DOCUMENTS))).toEqual([true]);
});

test('a refusal names what is missing, and nothing when the book has gone', () => {
  saisie.commencer(livre, 'photo');
  saisie.enregistrer();
  expect(etat.manque).toBe('photo');
  saisie.commencer(livre, 'note');
  saisie.enregistrer();
  expect(etat.manque).toBe('texte');
  saisie.ecrire('texte', 'Une page entière');
  viderLaBibliotheque();
  saisie.enregistrer();
  expect(etat).toMatchObject({ manque: null, entree: { texte: 'Une page entière' } });
});

test.each([
  ['while the phone listens', false],
  ['once it has heard', true],
])('a voice saved %s gets its words', async (_, attendre) => {
  saisie.commencer(livre, 'voix');
  saisie.poserLaVoix(uneVoix());
  if (attendre) await laisserEntendre();
  saisie.enregistrer();
  expect(traces()[0]?.retranscriptionEtat).toBe(attendre ? null : 'enCours');
  await laisserEntendre();
  expect(traces()).toMatchObject([{ retranscription: 'Entendu.', retranscriptionEtat: null }]);
});

test.each([
  ['the words that the phone heard go with their recording', true, '', true],
  ['those of the reader stay', false, 'Première prise', false],
])('recording again: %s', (_, automatique, reste, repart) => {
  saisie.commencer(livre, 'voix');
  saisie.poserLaVoix(uneVoix());
  saisie.ecrire('retranscription', 'Première prise');
  saisie.ecrire('retranscriptionAutomatique', automatique);
  saisie.poserLaVoix(uneVoix());
  expect([etat.entree?.retranscription, retranscriptionEnCours(etat.entree?.son)]).toEqual([reste, repart]);
});

test.each([
  ['left before the end', false, 'abandonner', 'À la main'],
  ['left after it', true, 'abandonner', 'À la main'],
  ['saved before the end', false, 'enregistrer', 'Entendu.'],
] as const)('a stored transcription that was to be replaced, the page being %s', async (_, attendre, geste, reste) => {
  saisie.commencer(livre, 'voix');
  saisie.ecrire('retranscription', 'À la main');
  saisie.poserLaVoix(uneVoix());
  saisie.enregistrer();
  saisie.reprendre(traces()[0]!);
  retranscrire(etat.entree?.son, { mode: 'remplacer', provisoire: true });
  if (attendre) await laisserEntendre();
  saisie[geste]();
  await laisserEntendre();
  expect(traces()).toMatchObject([{ retranscription: reste, retranscriptionEtat: null }]);
});
