import { expect, test } from 'vitest';
import {
  annee,
  avantSelonLaDate,
  dateEnFrancais,
  dateLisible,
  depuisQuand,
  jourDuCalendrier,
  jourDuTelephone,
  jourLocal,
  lireLaDate,
  semainesDuMois,
} from './dates';

test('a day is the one the reader lives, not the one in Greenwich', () => {
  expect(jourDuTelephone('2026-03-09T23:30:00.000Z')).toBe('2026-03-10');
  expect(jourLocal(new Date(2026, 0, 5, 0, 1))).toBe('2026-01-05');
});

test.each([null, '', '  ', 'hier'])('%j is no date', (texte) => {
  expect(lireLaDate(texte)).toBeNull();
  expect(jourDuTelephone(texte)).toBe('');
});

test.each<[string, string]>([
  ['2024-03', 'mars 2024'],
  ['2024-03-01', '1er mars 2024'],
  [' 2024-03-05 ', '5 mars 2024'],
  ['2024-13-01', '2024-13-01'],
  ['2024-00', '2024-00'],
  ['2024-03-32', '2024-03-32'],
  ['vers 1900', 'vers 1900'],
  ['-0042-03-20', '20 mars 43 av. J.-C.'],
  ['-0427', '428 av. J.-C.'],
])('%s reads %s', (texte, lisible) => {
  expect(dateLisible(texte)).toBe(lisible);
});

test.each([
  ['1900-03-12', '1900'],
  ['0121-04-26', '121'],
  ['-0042-03-20', '43 av. J.-C.'],
  ['vers 1900', 'vers 1900'],
  ['XIIe siècle', 'XIIe siècle'],
  [null, ''],
])('the year of %s is "%s"', (date, attendue) => {
  expect(annee(date)).toBe(attendue);
});

test('the oldest day comes first, the undated stay in order at the end', () => {
  const prets = [
    { jour: null, place: 0 },
    { jour: '2026-02-01', place: 1 },
    { jour: null, place: 2 },
    { jour: '2025-12-31', place: 3 },
    { jour: '2026-02-01', place: 4 },
  ];
  expect([...prets].sort(avantSelonLaDate).map((pret) => pret.place)).toEqual([3, 1, 4, 0, 2]);
});

test.each<[string, number, number, string]>([
  ['a month that starts on a Sunday', 2026, 1, '1-1 2-8 9-15 16-22 23-28'],
  ['a month that starts on a Monday', 2026, 5, '1-7 8-14 15-21 22-28 29-30'],
  ['a leap February', 2024, 1, '1-4 5-11 12-18 19-25 26-29'],
])('%s', (_, an, mois, semaines) => {
  expect(
    semainesDuMois(an, mois)
      .map(({ du, au }) => `${du}-${au}`)
      .join(' '),
  ).toBe(semaines);
});

test.each<[string, boolean]>([
  [' 2024-02-29 ', true],
  ['2023-02-29', false],
  ['2024-2-5', false],
  ['2024-13-01', false],
  ['2024-02-05T10:00', false],
  ['0999-01-01', false],
  ['', false],
])('"%s" is a day of the calendar: %s', (texte, existe) => {
  expect(jourDuCalendrier(texte) !== null).toBe(existe);
});

test.each<[string, Date, string]>([
  ['2025-01-01', new Date(2025, 0, 1, 0, 5), 'depuis aujourd’hui'],
  ['2024-12-31', new Date(2025, 0, 1, 0, 5), 'depuis hier'],
  ['2025-01-02', new Date(2025, 0, 1, 23), ''],
  ['2024-03-01', new Date(2025, 0, 1), 'depuis le 1er mars 2024'],
  ['2025-03-01', new Date(2025, 5, 20), 'depuis le 1er mars'],
  ['hier', new Date(2025, 5, 20), ''],
])('a loan of %s', (jour, maintenant, phrase) => {
  expect(depuisQuand(jour, maintenant)).toBe(phrase);
});

test.each([
  ['samedi 1 mars', new Date(2025, 2, 1, 23, 59)],
  ['dimanche 2 mars', new Date(2025, 2, 2)],
  ['', new Date('un jour')],
])('"%s"', (phrase, date) => {
  expect(dateEnFrancais(date)).toBe(phrase);
});
