import { expect, test } from 'vitest';
import {
  hauteurDuNiveau,
  nomDuSonAPartager,
  ondeDeLaVoix,
  tempsDeLaVoix,
  tempsEcritDeLaVoix,
  tempsParleDeLaVoix,
  texteDuSonAPartager,
  voixSurLEcranVerrouille,
} from './voice';

test('a level between silence and full voice', () => {
  expect([-75, -60, -30, 0, 6, null, Number.NaN].map(hauteurDuNiveau)).toEqual([0, 0, 0.5, 1, 1, 0, 0]);
});

test('a wave always has its forty bars', () => {
  expect(ondeDeLaVoix([])).toEqual(Array(40).fill(0));
  expect(ondeDeLaVoix([0, -30, -50])).toEqual([1, 0.5, 0.17, ...Array(37).fill(0)]);

  const troisMinutes = Array.from({ length: 1799 }, (_, rang) => (rang === 1798 ? 0 : -30));
  const onde = ondeDeLaVoix(troisMinutes);
  expect(onde).toHaveLength(40);
  expect(onde.slice(0, 39)).toEqual(Array(39).fill(0.5));
  expect(onde[39]).toBeGreaterThan(0.5);
  expect(ondeDeLaVoix([-60, 0, -30, -30], 2)).toEqual([0.5, 0.5]);
});

test.each<[number, string, string, string]>([
  [0, '0:00', '0 s', '0 seconde'],
  [-5, '0:00', '0 s', '0 seconde'],
  [59_999, '0:59', '1 min', '59 secondes'],
  [60_000, '1:00', '1 min', '1 minute'],
  [61_000, '1:01', '1 min 01', '1 minute 1 seconde'],
  [125_000, '2:05', '2 min 05', '2 minutes 5 secondes'],
])('%s ms on the clock, written and spoken', (duree, horloge, ecrit, parle) => {
  expect([tempsDeLaVoix(duree), tempsEcritDeLaVoix(duree), tempsParleDeLaVoix(duree)]).toEqual([horloge, ecrit, parle]);
});

const MAINTENANT = new Date(2025, 5, 20);
const TRACE = { dateCreation: '2025-03-03T10:00:00Z', repere: '12', livre: { titre: 'Nuit/Jour : « essai »' } };

test('a shared sound has a name that every system takes', () => {
  expect(nomDuSonAPartager(TRACE, MAINTENANT)).toBe('Nuit Jour « essai » · voix du 3 mars');
  expect(nomDuSonAPartager({ ...TRACE, livre: null }, MAINTENANT)).toBe('Voix du 3 mars');
  expect(nomDuSonAPartager({ livre: { titre: '..\\\u0000' } }, MAINTENANT)).toBe('.. · voix');
  const long = nomDuSonAPartager({ ...TRACE, livre: { titre: `${'a'.repeat(80)}${'📚'.repeat(60)}` } }, MAINTENANT);
  expect(long.length).toBeLessThanOrEqual(100);
  expect(() => encodeURIComponent(long)).not.toThrow();
  expect(long).toMatch(/ · voix du 3 mars$/);
});

test('a shared voice says what it is about', () => {
  expect(texteDuSonAPartager({ ...TRACE, livre: { titre: 'La Nuit' } })).toBe(
    'Une voix sur La Nuit · p. 12\nGardée dans Pagelin',
  );
  expect(texteDuSonAPartager({})).toBe('Une voix\nGardée dans Pagelin');
});

test('the lock screen names the book, or the app', () => {
  expect(voixSurLEcranVerrouille(' La Nuit ').artist).toBe('La Nuit');
  expect(voixSurLEcranVerrouille(' ').artist).toBe('Pagelin');
});
