import { expect, test } from 'vitest';
import { dessusDuSoir, issueDuGlisse, laPilePrendLeDoigt, lesFichesDeLaPile } from './daily-pile';

test.each([
  ['stays on top for the day', ['auFil', 'decouverte'], '2026-03-10', ['auFil', 'decouverte'], 'Ce jour a vu naître'],
  ['goes under at midnight', ['auFil', 'decouverte'], '2026-03-11', ['decouverte', 'auFil'], 'Récemment primé'],
  ['may have gone', ['decouverte'], '2026-03-10', ['decouverte'], 'Récemment primé'],
])('the card that the reader chose %s', (_, disponibles, jour, fiches, titre) => {
  const dessus = dessusDuSoir({ jour: '2026-03-10', cle: 'auFil' }, jour);
  expect(lesFichesDeLaPile(disponibles, dessus, { decouverte: 'Récemment primé' })).toEqual({
    fiches,
    titre,
    gestes: fiches.length > 1,
  });
});

test('only a clear sideways move is a swipe', () => {
  expect([laPilePrendLeDoigt(8, 0), laPilePrendLeDoigt(-20, 21), laPilePrendLeDoigt(-9, 3)]).toEqual([
    false,
    false,
    true,
  ]);
  expect([-51, -50, 50, 51].map(issueDuGlisse)).toEqual(['gauche', null, null, 'droite']);
});
