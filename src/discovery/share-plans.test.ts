import { expect, test } from 'vitest';
import { laCarteDeLaVeine, laCarteDuLivreDuJour } from './share-plans';

const LIVRE = { titre: 'Nadja', auteur: 'Anne de Roux', annee: '1928', lien: 'Pour Paris.' };

test('the book of the day follows the switches, and a square has no sentence', () => {
  const traits = ['Exil', 'Mer'];
  expect(laCarteDuLivreDuJour(LIVRE, { traits })).toMatchObject({
    libelle: 'Au fil de mes livres',
    traits: 'Exil · Mer',
    phrase: 'Pour Paris.',
  });
  expect(
    laCarteDuLivreDuJour(LIVRE, { traits, avecUnivers: false, format: 'carre', signature: 'Chez Léa' }),
  ).toMatchObject({ libelle: 'Chez Léa', traits: '', phrase: '' });
  expect([40, 41].map((signes) => laCarteDuLivreDuJour({ titre: '🌊'.repeat(signes) }).long)).toEqual([false, true]);
});

test('a vein shows three books or three authors', () => {
  const serie = [LIVRE, { auteur: 'Luc Étienne', titre: 'Caché', sansLivre: true } as const, LIVRE, LIVRE];
  expect(laCarteDeLaVeine({ sorte: 'livre', titre: 'Les Ormes' }, serie, { format: 'carre' }).elements).toMatchObject([
    { auteur: 'Anne de Roux', phrase: '' },
    {},
    {},
  ]);
  expect(laCarteDeLaVeine({ sorte: 'auteur', nom: 'Ana Sol' }, serie)).toMatchObject({
    siTu: 'Si tu aimes',
    modele: { titre: 'Ana Sol' },
    elements: [{ initiale: 'R', pourCommencer: 'Nadja' }, { initiale: 'É', pourCommencer: '' }, {}],
  });
});
