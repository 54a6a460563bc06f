import { expect, test } from 'vitest';
import {
  chronometre,
  dureeLisible,
  dureeTapee,
  etatDeLaSeance,
  objectifVientDeTomber,
  partDeLObjectif,
  type SeanceEnCours,
  seanceTropCourte,
  tempsDeLecture,
  tempsLu,
} from './session-time';

const DEBUT = '2025-06-20T10:00:00.000Z';

function apres(secondes: number): Date {
  return new Date(Date.parse(DEBUT) + secondes * 1000);
}

function seance(champs: Partial<SeanceEnCours> = {}): SeanceEnCours {
  return { debut: DEBUT, fin: null, duree: null, pauseDepuis: null, secondesEnPause: 0, objectif: 15, ...champs };
}

test.each<[string, Partial<SeanceEnCours>, number]>([
  ['running, its pauses taken off', { secondesEnPause: 120 }, 480],
  ['paused after three minutes', { pauseDepuis: apres(180).toISOString(), secondesEnPause: 60 }, 120],
  ['kept with a typed length', { fin: apres(120).toISOString(), duree: 5400 }, 5400],
  ['kept without one', { fin: apres(120).toISOString() }, 120],
  ['begun in the future', { debut: '2030-01-01T10:00:00Z' }, 0],
  ['with a damaged start', { debut: 'hier' }, 0],
])('a session %s', (_, champs, secondes) => {
  expect(tempsLu(seance(champs), apres(600))).toBe(secondes);
});

test('the goal falls once the pauses are made up for, and not during one', () => {
  const enCours = seance();
  expect([899, 900, 919, 920].map((s) => objectifVientDeTomber(enCours, apres(s)))).toEqual([false, true, true, false]);
  expect(objectifVientDeTomber(seance({ secondesEnPause: 60 }), apres(900))).toBe(false);
  expect([450, 900, 2000].map((s) => partDeLObjectif(enCours, apres(s)))).toEqual([0.5, 1, 1]);
  expect(partDeLObjectif(seance({ objectif: null }), apres(900))).toBeNull();

  const enPause = seance({ pauseDepuis: apres(905).toISOString() });
  expect(objectifVientDeTomber(enPause, apres(910))).toBe(false);
  expect(etatDeLaSeance(enPause, apres(910))).toBe('enPause');
  expect([899, 900].map((s) => etatDeLaSeance(enCours, apres(s)))).toEqual(['enCours', 'objectifAtteint']);
  expect(etatDeLaSeance(seance({ objectif: 0 }), apres(900))).toBe('enCours');
  expect(etatDeLaSeance(null)).toBe('repos');
});

test.each<[number | null, number | null, number | null, boolean]>([
  [59, 10, 10, true],
  [59, null, null, true],
  [59, 10, null, true],
  [59, 10, 11, false],
  [60, 10, 10, false],
])('%s seconds from page %s to page %s are too short: %s', (secondes, depart, fin, courte) => {
  expect(seanceTropCourte(secondes, depart, fin)).toBe(courte);
});

test.each<[number, string, string, string]>([
  [0, '0:00', 'moins d’une minute', 'moins d’une minute de lecture'],
  [75, '1:15', '1 min', '1 minute de lecture'],
  [3599, '59:59', '59 min', '59 minutes de lecture'],
  [3600, '1:00:00', '1 h', '1 h de lecture'],
  [3905, '1:05:05', '1 h 05', '1 h 05 de lecture'],
  [-5, '0:00', 'moins d’une minute', 'moins d’une minute de lecture'],
])('%s seconds', (secondes, horloge, lisible, lecture) => {
  expect([chronometre(secondes), dureeLisible(secondes), tempsDeLecture(secondes)]).toEqual([
    horloge,
    lisible,
    lecture,
  ]);
});

test('a typed length is read in minutes', () => {
  expect(['', '0', '25 min'].map(dureeTapee)).toEqual([null, null, 1500]);
});
