import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import type { Demande, Suivi } from '../../phone/voice/speech';
import * as parole from '../../phone/voice/speech';
import { chargerUneTrace } from '../../store/notebook/trace-reading';
import { ajouterAuCarnet } from '../../store/notebook/traces';
import {
  arreterLaRetranscription,
  DUREE_MAX_D_UNE_RETRANSCRIPTION,
  ecouterLesRetranscriptions,
  prendreLeResultat,
  retranscriptionEnCours,
  retranscrire,
} from './transcription-queue';

vi.mock('../../phone/device/system', () => ({ SYSTEME: { nom: 'android', version: 34, langue: 'fr-FR' } }));
vi.mock('../../phone/voice/speech', { spy: true });

/** A recogniser that says nothing by itself, not even when it is stopped. */
let ecoutes: (Demande & Suivi)[];

const laisserFaire = () => vi.advanceTimersByTimeAsync(0);

function entendre(ecoute: Suivi | undefined, ...morceaux: string[]): void {
  for (const morceau of morceaux) ecoute!.onTexte(morceau, true);
  ecoute!.onFin();
}

function uneVoix(son: string) {
  const ajoutee = ajouterAuCarnet(unLivre(), { type: 'voix', son });
  return () => {
    const trace = chargerUneTrace(ajoutee.ok ? ajoutee.id : '');
    return [trace?.retranscriptionEtat, trace?.retranscription ?? ''];
  };
}

beforeEach(() => {
  vi.useFakeTimers();
  viderLaBibliotheque();
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = { reponses: { speech: {} } };
  ecoutes = [];
  vi.mocked(parole.transcrire).mockImplementation((demande, suivi) => {
    ecoutes.push({ ...demande, ...suivi });
    return { interrompre() {}, lacher() {} };
  });
});

afterEach(() => {
  for (const son of ['a', 'b']) arreterLaRetranscription(son);
  vi.useRealTimers();
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = undefined;
});

test('voices are heard one after the other, each once; an unsaved one keeps its text for its page', async () => {
  const a = uneVoix('a');
  const fins: [string, boolean][] = [];
  const arreter = [
    ecouterLesRetranscriptions(() => {
      throw new Error('A screen that fails.');
    }),
    ecouterLesRetranscriptions((son, { fini }) => fini && fins.push([son, retranscriptionEnCours(son)])),
  ];
  for (const son of ['a', 'b', ' a ']) expect(retranscrire(son)).toBe(true);
  await laisserFaire();
  expect(a()).toEqual(['enCours', '']);
  expect(ecoutes).toMatchObject([{ adresse: 'a', langue: 'fr-FR' }]);

  ecoutes[0]!.onTexte('La mè', false);
  entendre(ecoutes[0], ' La mer. ', '', 'Le vent.');
  await laisserFaire();
  entendre(ecoutes[1], 'Le sel.');
  await laisserFaire();
  expect(a()).toEqual([null, 'La mer. Le vent.']);
  expect([prendreLeResultat('b')?.texte, prendreLeResultat('b'), ecoutes.length]).toEqual(['Le sel.', null, 2]);
  expect(fins).toEqual([
    ['a', false],
    ['b', false],
  ]);
  for (const stop of arreter) stop();
});

test.each<[string, string | null, string]>([
  ['no-speech', 'rien', ''],
  ['network', 'panne', ''],
  ['aborted', null, 'Un début'],
])('the error "%s" after a first piece', async (code, etat, texte) => {
  const a = uneVoix('a');
  retranscrire('a');
  await laisserFaire();
  ecoutes[0]!.onTexte('Un début', true);
  ecoutes[0]!.onErreur(code, '');
  ecoutes[0]!.onFin();
  expect(a()).toEqual([etat, texte]);
});

test.each([
  ['a refusal', { refusee: true }, 'panne'],
  ['a language to download', { installees: ['en-US'], connues: ['fr-FR'] }, 'aTelecharger'],
  ['an unknown language', { installees: ['en-US'] }, 'langue'],
])('%s ends the job before anything is heard', async (_, speech, etat) => {
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = { reponses: { speech } };
  const a = uneVoix('a');
  retranscrire('a');
  await laisserFaire();
  expect([a(), ecoutes]).toEqual([[etat, ''], []]);
});

test('a stopped voice is free at once, and the late end of its first job leaves the second alone', async () => {
  const a = uneVoix('a');
  retranscrire('a');
  await laisserFaire();
  ecoutes[0]!.onTexte('Oublié', true);
  arreterLaRetranscription('a');
  expect([retranscriptionEnCours('a'), a()]).toEqual([false, [null, '']]);

  retranscrire('a');
  await laisserFaire();
  ecoutes[0]!.onErreur('aborted', '');
  expect(a()).toEqual(['enCours', '']);
  entendre(ecoutes[1], 'Gardé');
  expect(a()).toEqual([null, 'Gardé']);
});

test('a phone that answers nothing blocks no later voice', async () => {
  const [a, b] = [uneVoix('a'), uneVoix('b')];
  vi.mocked(parole.langues).mockReturnValueOnce(new Promise(() => {}));
  retranscrire('a');
  retranscrire('b');
  await vi.advanceTimersByTimeAsync(DUREE_MAX_D_UNE_RETRANSCRIPTION + 60_000);
  expect(a()).toEqual(['panne', '']);
  ecoutes[0]!.onFin();
  entendre(ecoutes[1], 'Enfin');
  expect(b()).toEqual([null, 'Enfin']);
});
