import { expect, test } from 'vitest';
import { laCarteDUnLivre, laCarteDUnLivreMisDeCote, laCarteDUnLivreTermine, ligneDuLivreTermine } from './book-plans';

const LIVRE = {
  titre: ' La Mer ',
  auteurs: ['Ana Sol', ' ', 'Léa Blanc'],
  note: 4,
  impression: 'Beau.',
  anneePublication: 1862,
};

test.each<[string, number, number, string]>([
  ['less than a minute', 50, 1, 'Lu en 1 min · 1 séance'],
  ['whole hours', 3 * 3600, 2, 'Lu en 3 h · 2 séances'],
  ['hours and minutes', 3 * 3600 + 290, 4, 'Lu en 3 h 05 · 4 séances'],
  ['without the timer', 0, 0, ''],
])('a book read %s', (_, secondes, seances, ligne) => {
  expect(ligneDuLivreTermine({ secondes, seances })).toBe(ligne);
});

test('each card says what it is, and only what the reader lets it say', () => {
  expect(laCarteDUnLivreTermine(LIVRE, { secondes: 60, seances: 1 })).toEqual({
    etiquette: 'Je viens de terminer cette lecture',
    titre: 'La Mer',
    auteurs: 'Ana Sol, Léa Blanc',
    ligne: 'Lu en 1 min · 1 séance',
    note: 4,
    avis: 'Beau.',
    misDeCote: false,
  });
  expect(laCarteDUnLivre(LIVRE, { avecEtoiles: false, avecAvis: false })).toMatchObject({
    auteurs: 'Ana Sol, Léa Blanc · 1862',
    ligne: '',
    note: null,
    avis: '',
  });
  expect(laCarteDUnLivre({ ...LIVRE, auteurs: [] }).auteurs).toBe('1862');
  expect(laCarteDUnLivreMisDeCote(LIVRE)).toMatchObject({ auteurs: 'Ana Sol, Léa Blanc', note: null, avis: 'Beau.' });
  expect(laCarteDUnLivreMisDeCote(LIVRE, { avecMot: false }).avis).toBe('');
});
