import { expect, test } from 'vitest';
import { dateDAjout, lesNouveauxVenus, ligneDuNouveauVenu } from './new-arrivals';

const MARDI = new Date(2026, 2, 10, 8);
const le = (jour: number, mois = 3, annee = 2026) => new Date(annee, mois - 1, jour, 23).toISOString();

test.each([
  ['aujourd’hui', le(11)],
  ['hier', le(9)],
  ['mercredi', le(4)],
  ['le 3 mars', le(3)],
  ['le 1er déc. 2023', le(1, 12, 2023)],
  ['', 'un jour'],
])('added "%s"', (quand, instant) => {
  expect(dateDAjout(instant, MARDI)).toBe(quand);
});

test.each<[string, (string | null)[]]>([
  ['La Mer, aujourd’hui', [le(10)]],
  ['La Mer', [null]],
  ['La Mer, et un autre livre', [le(10), null]],
  ['La Mer, et deux autres livres, depuis hier', [le(10), le(10), le(9)]],
])('"%s"', (parle, dates) => {
  const livres = dates.map((dateAjout) => ({ titre: 'La Mer', dateAjout }));
  expect(lesNouveauxVenus(livres, MARDI).parle).toBe(parle);
});

test.each<[string, string[], string | null]>([
  ['Ana Sol & Luc Petit · ajouté hier', ['Ana Sol', 'Luc Petit'], le(9)],
  ['Ajouté hier', [], le(9)],
  ['Ana Sol', ['Ana Sol'], null],
])('"%s"', (ligne, auteurs, dateAjout) => {
  expect(ligneDuNouveauVenu({ auteurs, dateAjout }, MARDI)).toBe(ligne);
});
