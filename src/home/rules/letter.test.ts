import { expect, test } from 'vitest';
import { uneTrace } from '../../../tests/sample-traces';
import {
  anneesDeLaLettre,
  laLettreSeMontre,
  libelleDeLaLettre,
  ligneDeLAnniversaire,
  semaineDe,
  tirageDeLaLettre,
} from './letter';

const DIMANCHE = new Date(2025, 2, 16, 10);
const le = (jour: string) => new Date(`${jour}T12:00`);
const note = (id: string, jour = '2024-06-02') => uneTrace({ id, texte: id, dateCreation: le(jour).toISOString() });

test.each<[string, Parameters<typeof laLettreSeMontre>[0], boolean]>([
  ['Saturday, a minute before midnight', { maintenant: new Date(2025, 2, 15, 23, 59) }, false],
  ['Sunday at midnight', { maintenant: new Date(2025, 2, 16) }, true],
  ['Monday at midnight', { maintenant: new Date(2025, 2, 17) }, false],
  ['after last week’s letter', { passee: '2025-03-03' }, true],
  ['after this week’s', { passee: '2025-03-10' }, false],
  ['during a session', { seanceEnCours: true }, false],
  ['called by a reminder', { depuisUneNotification: true }, false],
  ['on a clock that tells no date', { maintenant: new Date(Number.NaN) }, false],
])('the letter: %s', (_, cas, vient) => {
  expect(laLettreSeMontre({ maintenant: DIMANCHE, ...cas })).toBe(vient);
});

test('the week of the change to summer time begins on its Monday too', () => {
  expect(semaineDe(new Date(2026, 2, 29, 23, 59))).toBe('2026-03-23');
  expect(semaineDe(new Date(2026, 2, 30))).toBe('2026-03-30');
});

test.each<[string, string, string, string]>([
  ['on its Monday', '2024-03-10', '2025-03-16', 'Il y a un an, cette semaine'],
  ['on its Sunday', '2021-03-16', '2025-03-10', 'Il y a quatre ans, cette semaine'],
  ['the day after', '2021-03-17', '2025-03-16', ''],
  ['written this week', '2025-03-11', '2025-03-16', ''],
  ['written under a clock that was ahead', '2027-03-11', '2025-03-16', ''],
  ['29 February, on the 28th', '2020-02-29', '2021-02-28', 'Il y a un an, cette semaine'],
  ['29 February, not on 1 March', '2020-02-29', '2021-03-01', ''],
  ['in January, seen from December', '2020-01-02', '2025-12-29', 'Il y a six ans, cette semaine'],
  ['in December, seen from January', '2013-12-30', '2026-01-04', 'Il y a 12 ans, cette semaine'],
])('an anniversary %s', (_, ecrite, aujourdhui, ligne) => {
  expect(ligneDeLAnniversaire(anneesDeLaLettre(note('a', ecrite), le(aujourdhui)))).toBe(ligne);
});

test('three traces are needed, of which one has something to show', () => {
  const muettes = [uneTrace({ texte: ' ' }), uneTrace({ type: 'photo', texte: 'perdue' }), uneTrace({ type: 'voix' })];
  expect(tirageDeLaLettre([note('a'), note('b')])).toBeNull();
  expect(tirageDeLaLettre(muettes)).toBeNull();
  expect(tirageDeLaLettre([...muettes, note('a')], { hasard: () => 0 })?.trace.id).toBe('a');
});

test('anniversaries come first, even when they have come already', () => {
  const carnet = [note('juin'), note('2022', '2022-03-14'), note('2021', '2021-03-12')];
  const tirer = (tirees: string[]) => tirageDeLaLettre(carnet, { maintenant: DIMANCHE, tirees, hasard: () => 0 });
  expect(tirer([])).toMatchObject({ trace: { id: '2022' }, ans: 3 });
  expect(tirer(['2022'])).toMatchObject({ trace: { id: '2021' }, ans: 4 });
  expect(tirer(['2022', '2021'])).toMatchObject({ trace: { id: '2022' }, tirees: ['2021', '2022'] });
});

test('each trace comes once before any comes back, never twice in a row, and a deleted one is forgotten', () => {
  const carnet = [note('a'), note('b'), note('c')];
  let tirees = ['effacée'];
  const semaines = [0, 0.9999, 0, 0.9999, 1].map((sort) => {
    tirees = tirageDeLaLettre(carnet, { maintenant: DIMANCHE, tirees, hasard: () => sort })!.tirees;
    return tirees.join('');
  });
  expect(semaines).toEqual(['a', 'ac', 'b', 'bc', 'a']);
});

test.each<[string, Parameters<typeof uneTrace>[0], string]>([
  [
    'a quotation from a paper book',
    { type: 'citation', texte: 'Il pleuvait.', repere: '12' },
    'Noté le 3 mars 2024. Il pleuvait. La Brume\u00A0· p.\u00A012',
  ],
  [
    'a voice without words, on an audio book',
    { type: 'voix', retranscription: 'Quel souffle', repere: '12', support: 'Audio' },
    'Noté le 3 mars 2024. « Quel souffle » La Brume\u00A0· 12',
  ],
  [
    'a photo of this year',
    { type: 'photo', photo: 'p.jpg', texte: 'La marge', dateCreation: le('2025-02-01').toISOString() },
    'Noté le 1er février. Photo. La marge. La Brume',
  ],
  ['a note without a date', { texte: 'Déjà ?', dateCreation: '' }, 'Déjà ? La Brume'],
])('read aloud: %s', (_, trace, dit) => {
  expect(libelleDeLaLettre(uneTrace(trace), DIMANCHE)).toBe(dit);
});
