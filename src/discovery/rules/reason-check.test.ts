import { expect, test } from 'vitest';
import { citationsDuTexte, nombresDuTexte, phrasesDuTexte } from './reason-check';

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
