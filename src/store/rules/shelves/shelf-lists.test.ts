import { expect, test } from 'vitest';
import {
  nettoyerLEtagere,
  PLANCHES,
  preferencesDesEtageres,
  reglageDEtagere,
  universRustiqueDansLesReglages,
} from './shelf-lists';

const DEFAUT = { affichageDefaut: 'etagere', plancheDefaut: 'clair', univers: 'clair', avecLesDescriptions: true };

test.each<[string, object | null, object]>([
  ['nothing stored', null, DEFAUT],
  ['the look of older shelves', { renduDefaut: 'rustique' }, { ...DEFAUT, univers: 'rustique' }],
  ['a look chosen since', { univers: 'realiste', renduDefaut: 'rustique' }, { ...DEFAUT, univers: 'realiste' }],
  ['values of no list', { univers: 'sombre', plancheDefaut: 'Noyer', avecLesDescriptions: 'non' }, DEFAUT],
  ['descriptions refused', { avecLesDescriptions: false }, { ...DEFAUT, avecLesDescriptions: false }],
])('preferences of the shelves: %s', (_, brutes, attendues) => {
  expect(preferencesDesEtageres(brutes)).toEqual(attendues);
});

test('a plank is kept exactly, or is the first', () => {
  expect(reglageDEtagere('noyer', PLANCHES)).toBe('noyer');
  expect(reglageDEtagere('Noyer', PLANCHES)).toBe('clair');
});

test('a long name is cut between two signs, never inside an emoji', () => {
  expect(nettoyerLEtagere({ nom: `  ${'🌙'.repeat(70)}`, description: null })).toEqual({
    nom: '🌙'.repeat(60),
    description: '',
  });
});

test('rustic shelves of a former library keep the other preferences', () => {
  const autre = { cle: 'prenom', valeur: 'Ana' };
  const ancienne = { cle: 'preferencesDesEtageres', valeur: '{"affichageDefaut":"vitrine","renduDefaut":"rustique"}' };
  const rustique = (champs: object) => JSON.stringify({ ...DEFAUT, univers: 'rustique', ...champs });

  expect(universRustiqueDansLesReglages([ancienne, autre])).toEqual([
    { cle: 'preferencesDesEtageres', valeur: rustique({ affichageDefaut: 'vitrine' }) },
    autre,
  ]);
  expect(universRustiqueDansLesReglages([autre])).toEqual([
    autre,
    { cle: 'preferencesDesEtageres', valeur: rustique({}) },
  ]);
});
