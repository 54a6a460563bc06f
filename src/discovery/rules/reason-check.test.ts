import { expect, test } from 'vitest';
import { nomme } from '../../../tests/proposals';
import type { BibliothequePourLeRelais } from './payload';
import {
  citationsDuTexte,
  decouvertesRendues,
  livresALireRendus,
  nombresDuTexte,
  phrasesDuTexte,
  verifierLePourquoi,
} from './reason-check';

test.each<[string, string[], number]>([
  ['Après « Le Silo », “La Brume” ou "Nuit".', ['Le Silo', 'La Brume', 'Nuit'], 1],
  ['Tu as aimé « Où va la mer ? ». Celui-ci y retourne…', ['Où va la mer ?'], 2],
  ['« » Un seul souffle', [], 1],
  ['Version 2.0 du même rêve !', [], 1],
])('%s', (texte, citations, phrases) => {
  expect(citationsDuTexte(texte)).toEqual(citations);
  expect(phrasesDuTexte(texte)).toBe(phrases);
});

test.each<[string, number[]]>([
  ['Tes deux lectures de 1\u202F200 pages', [1200, 2]],
  ['Note 4,5 sur 5, un coup de cœur', [4.5, 5]],
  ['En 1998 300 pages', [1998, 300]],
  ['Onze traces, vingt citations', [11, 20]],
])('the numbers of "%s"', (texte, nombres) => {
  expect(nombresDuTexte(texte)).toEqual(nombres);
});

const ENVOYEE: BibliothequePourLeRelais = {
  livres: [
    { n: 1, titre: 'Les Ormes', auteur: 'Ana Sol', etat: 'a-lire', pages: 200 },
    { n: 2, titre: 'La Mer intérieure. Chronique d’un été', auteur: 'Luc Dubois', etat: 'lu', pages: 412 },
    { n: 3, titre: '1984', auteur: 'Ana Sol', etat: 'en-cours', faits: ['thèmes de ses traces : exil', 'lu en 2019'] },
    { n: 4, titre: 'Le Refus', auteur: 'Paul Martin', etat: 'ecarte' },
  ],
  ids: ['B-1', 'B-2', 'B-3', null],
};

test.each<[string, string, boolean]>([
  ['its own pages', 'Ses 200 pages se lisent vite.', true],
  ['the pages of a book that it doesn’t name', 'Ses 412 pages se lisent vite.', false],
  ['the pages of a book named without its subtitle', 'Moins long que les 412 pages de « La Mer intérieure ».', true],
  ['a year of another book of its author', 'Tu la lisais en 2019.', true],
  ['a number in words', 'Deux sœurs, une maison.', false],
  ['a number inside a title', 'Après « 1984 ».', true],
  ['a theme', 'Pour ton thème « exil ».', true],
  ['a part of a theme', 'Pour ton thème « exi ».', false],
  ['a title that the library doesn’t hold', 'Comme « Ulysse ».', false],
  ['a share', 'Pour toi à 200 %.', false],
  ['three sentences', 'Lis. Vite. Vraiment.', false],
  ['160 characters', '🌊'.repeat(160), true],
  ['161 characters', 'a'.repeat(161), false],
])('a reason with %s', (_, raison, admise) => {
  expect(verifierLePourquoi(raison, { n: 1, livres: ENVOYEE.livres })).toBe(admise ? raison : null);
});

test('next reads are books to read, each once; a refused reason leaves its book', () => {
  const prochaines = [3, 4, 99, 1, 1].map((n) => ({ n, pourquoi: 'Ses 999 pages.' }));
  expect(livresALireRendus(prochaines, ENVOYEE)).toEqual([{ livreId: 'B-1', pourquoi: null }]);
});

test('discoveries are new books by new authors', () => {
  const rendues = decouvertesRendues(
    [
      nomme('Autre chose', 'Sol, Ana'),
      nomme('The Refusal', 'P. Martin', { titreOriginal: 'Refus' }),
      nomme('Sans nom', '?'),
      nomme('Les Grèves', 'Paul Martin', { n: 4, traits: [3, 1, 1, 9] }),
      nomme('Les Dunes', 'Claire Morel et Paul Martin'),
      nomme('Le Large', 'Luc Dubois', { n: 2, lien: 'Après ses 412 pages.', pourToi: 'Après ses 412 pages.' }),
    ],
    ENVOYEE,
    [{ livreId: 'B-1', pourquoi: null }],
  );
  expect(rendues).toMatchObject([
    { titre: 'Les Grèves', livreId: null, traits: [1, 3] },
    { titre: 'Le Large', livreId: 'B-2', lien: 'Après ses 412 pages.', pourToi: null },
  ]);
});
