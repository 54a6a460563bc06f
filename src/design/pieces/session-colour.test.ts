import { expect, test } from 'vitest';
import { contrasteEntre } from '../rules/contrast';
import { couleurDeLaSeance, couleurEnSeance } from './session-colour';

const REPLI = '#3A2E28';

test.each<[string, Parameters<typeof couleurDeLaSeance>[0], string]>([
  ['a colour dark enough already still goes one step down', { livre: { teinte: 'olive' } }, '#4C543F'],
  ['the cover comes before the binding', { couverture: '#5f6b4c', livre: { teinte: 'prune' } }, '#4C543F'],
  ['an unreadable cover colour leaves the binding', { couverture: 'red', livre: { teinte: 'olive' } }, '#4C543F'],
  ['a white cover', { couverture: '#FFFFFF' }, REPLI],
  ['a black cover', { couverture: '#0A0A0A' }, REPLI],
])('%s', (_, depart, couleur) => {
  expect(couleurDeLaSeance(depart)).toBe(couleur);
});

test('light ink can be read on the ground of any cover', () => {
  for (const couverture of ['#E0C040', '#D2724F', '#80FFFF', '#FF0000', '#777777']) {
    expect(contrasteEntre(couleurDeLaSeance({ couverture }), '#FFFBF3')).toBeGreaterThanOrEqual(4.5);
  }
});

test('without a session nothing changes colour', () => {
  expect(couleurEnSeance(null)).toBeNull();
});
