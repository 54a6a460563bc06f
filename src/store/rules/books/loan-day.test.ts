import { expect, test } from 'vitest';
import { champDepuisQuand, dateDuPret } from './loan-day';

const PRETE = { possession: 'Prêté' as const, pretDepuis: '2025-03-01' };

test.each<[string, Parameters<typeof dateDuPret>[0], unknown]>([
  ['a copy back home has none', { avant: PRETE, possession: 'Possédé', demandee: '2025-03-02', aujourdhui: '' }, null],
  ['a new loan begins today', { avant: { possession: 'Possédé' }, possession: 'Prêté', aujourdhui: 'J' }, 'J'],
  ['so does one of a new edition', { possession: 'Emprunté', demandee: ' ', aujourdhui: 'J' }, 'J'],
  ['an old loan keeps its day', { avant: PRETE, possession: 'Prêté', aujourdhui: '2025-06-20' }, '2025-03-01'],
  [
    'a damaged day is forgotten',
    { avant: { ...PRETE, pretDepuis: 'mars' }, possession: 'Prêté', aujourdhui: '2025-06-20' },
    null,
  ],
  ['a chosen day is kept', { possession: 'Prêté', demandee: ' 2025-06-20 ', aujourdhui: '2025-06-20' }, '2025-06-20'],
])('the day of a loan: %s', (_, demande, date) => {
  expect(dateDuPret(demande)).toEqual({ ok: true, date });
});

test('a loan can’t begin tomorrow, nor on a day that doesn’t exist', () => {
  const demander = (demandee: string) =>
    dateDuPret({ possession: 'Prêté' as const, demandee, aujourdhui: '2025-06-20' });
  expect(demander('2025-06-21')).toEqual({
    ok: false,
    raison: 'date-a-venir',
    champ: 'pretDepuis',
    valeur: '2025-06-21',
  });
  expect(demander('2025-02-30')).toMatchObject({ ok: false, raison: 'date-illisible' });
});

test('the field shows the day that would be stored', () => {
  const maintenant = new Date(2025, 5, 20);
  const aujourdhui = { jour: '2025-06-20', texte: 'Aujourd’hui', ouvreSur: '2025-06-20' };
  const champ = (demande: Partial<Parameters<typeof champDepuisQuand>[0]>) =>
    champDepuisQuand({ possession: 'Prêté', maintenant, ...demande });
  expect(champ({})).toEqual(aujourdhui);
  expect(champ({ choisie: '2025-06-21' })).toEqual(aujourdhui);
  expect(champ({ avant: PRETE })).toMatchObject({ jour: '2025-03-01', texte: 'Le 1er mars' });
  expect(champ({ avant: PRETE, choisie: '2023-07-14' })).toMatchObject({ texte: 'Le 14 juillet 2023' });
  expect(champ({ avant: { possession: 'Prêté' } })).toEqual({
    jour: null,
    texte: 'Sans date',
    ouvreSur: '2025-06-20',
  });
});
