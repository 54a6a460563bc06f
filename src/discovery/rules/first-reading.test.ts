import { expect, test } from 'vitest';
import {
  decouvertesDeLaPremiereLecture,
  goutsRappeles,
  phraseDeLaPremiereLecture,
  quelleTaPremiereLecture,
  texteDesGoutsRappeles,
} from './first-reading';

const LECTRICE = {
  demandee: true,
  profil: { gouts: ['BD'] },
  reglee: true,
  session: true,
  reseau: 'connecte',
  dejaVue: false,
} as const;

test.each<[string, object, string | null]>([
  ['all is there', {}, 'ia'],
  ['only two sentences', { profil: { deuxPhrases: 'La mer.' } }, 'sansIA'],
  ['no account', { session: false }, 'sansIA'],
  ['an unknown network', { reseau: 'inconnu' }, 'sansIA'],
  ['offline', { reseau: 'sans-reseau' }, null],
  ['offered before', { dejaVue: true }, null],
])('who proposes: %s', (_, autrement, qui) => {
  expect(quelleTaPremiereLecture({ ...LECTRICE, ...autrement })).toBe(qui);
});

test.each<[string[], string, string, string]>([
  [['Polars', 'BD', 'Théâtre'], '', 'polars, BD et théâtre.', 'd’après ce que j’aime lire : polars, BD et théâtre'],
  [['BD'], 'Nadja', 'BD et Nadja.', 'd’après ce que j’aime lire : BD et « Nadja », un livre qui m’a marqué'],
  [
    ['Polars', 'BD'],
    'Nadja',
    'polars, BD, et Nadja.',
    'd’après ce que j’aime lire : polars, BD, et « Nadja », un livre qui m’a marqué',
  ],
  [[], 'Nadja', 'Nadja.', 'dans la veine de « Nadja », un livre qui m’a marqué'],
])('tastes %j and "%s" in a sentence', (gouts, livre, rappel, demande) => {
  expect(texteDesGoutsRappeles(goutsRappeles({ gouts, livre }))).toBe(`D’après ce que tu aimes lire : ${rappel}`);
  expect(phraseDeLaPremiereLecture({ gouts, livre })).toBe(`Un premier livre, ${demande}`);
});

const decouvertes = [
  { titre: 'L’Étranger', titreOriginal: '', auteur: 'Albert Camus', livreId: null, lien: 'Lui.', court: 'Lui.' },
];

test.each([
  ['etranger', 'rien'],
  ['L’étranger, de Camus', 'rien'],
  ['L’Étranger dans la maison, Mary Braddon', 'a-verifier'],
  ['La Peste de Camus', 'a-verifier'],
])('the book that marked the reader doesn’t come back: "%s"', (livre, etat) => {
  expect(decouvertesDeLaPremiereLecture({ etat: 'a-verifier', decouvertes }, { livre }).etat).toBe(etat);
});

test('with tastes alone, no reason is kept', () => {
  expect(decouvertesDeLaPremiereLecture({ etat: 'a-verifier', decouvertes }, { gouts: ['BD'] })).toMatchObject({
    decouvertes: [{ lien: null, court: null }],
  });
});
