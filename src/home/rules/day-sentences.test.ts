import { expect, test } from 'vitest';
import { choisirLaPhraseDuJour, etendueDesAnnees, ligneDesSiecles, type PhraseDuJour } from './day-sentences';

const MATIN = new Date(2026, 2, 10, 10);

test.each([
  [100, 'un siècle', 'Un siècle de livres.'],
  [149, 'plus d’un siècle', 'Un siècle de livres.'],
  [200, 'deux siècles', 'Deux siècles de livres.'],
  [320, 'plus de trois siècles', 'Trois siècles de livres.'],
  [350, 'près de 4 siècles', '4 siècles de livres.'],
])('%i years', (annees, etendue, ligne) => {
  expect([etendueDesAnnees(annees), ligneDesSiecles(annees)]).toEqual([etendue, ligne]);
});

const AUJOURD_HUI = { jour: '2026-03-10', cle: 'pays', veille: 'genres' };

test.each<[string, string[], typeof AUJOURD_HUI, string, string]>([
  ['neither the last one nor yesterday’s', ['pays', 'mois', 'genres'], AUJOURD_HUI, 'mois', 'genres'],
  ['yesterday’s rather than the last one', ['genres', 'pays'], AUJOURD_HUI, 'genres', 'genres'],
  ['the only one, again', ['pays'], AUJOURD_HUI, 'pays', 'genres'],
  [
    'on a new day, the last one becomes yesterday’s',
    ['genres', 'pays'],
    { ...AUJOURD_HUI, jour: '2026-03-09' },
    'genres',
    'pays',
  ],
  [
    'an anniversary every time',
    ['anniversaire', 'mois'],
    { ...AUJOURD_HUI, cle: 'anniversaire' },
    'anniversaire',
    'genres',
  ],
  ['nothing to say', [], AUJOURD_HUI, 'sans', 'genres'],
])('the sentence chosen: %s', (_, familles, memoire, cle, veille) => {
  const phrases = familles.map((famille) => ({ cle: famille }) as PhraseDuJour);
  expect(choisirLaPhraseDuJour(phrases, memoire, MATIN, () => 1)).toMatchObject({
    phrase: { cle },
    memoire: { jour: '2026-03-10', cle, veille },
  });
});
