import { expect, test } from 'vitest';
import {
  depilerUneFiche,
  empilerUneFiche,
  type FicheEmpilee,
  memeFiche,
  remplacerLaMaisonDansLaPile,
  retirerDeLaPile,
} from './card-stack';

const livre = (id: string): FicheEmpilee => ({ type: 'livre', id });
const auteur = (id: string): FicheEmpilee => ({ type: 'auteur', id });
const maison = (id: string): FicheEmpilee => ({ type: 'maison', id });
const collection = (maisonId: string, nom: string): FicheEmpilee => ({ type: 'collection', maisonId, nom });

test('two collections of one name can have two publishers', () => {
  expect(memeFiche(collection('M-1', 'Polar'), collection('M-2', 'Polar'))).toBe(false);
  expect(memeFiche(collection('M-1', 'Polar'), collection('M-1', 'Polar'))).toBe(true);
  expect(memeFiche(livre('1'), auteur('1'))).toBe(false);
  expect(memeFiche(livre('1'), null)).toBe(false);
});

test('coming back to a book shows its page, not what it was opened for', () => {
  const pile = empilerUneFiche([], { type: 'livre', id: 'B-1', finDeLecture: true, memoire: { position: 120 } });
  expect(pile[0]).toMatchObject({ finDeLecture: true, memoire: { position: 120 } });
  const suite = empilerUneFiche(pile, auteur('A-1'));
  expect(suite).toEqual([
    { type: 'livre', id: 'B-1', finDeLecture: false, surLeCarnet: false, memoire: { position: 120 } },
    { type: 'auteur', id: 'A-1', memoire: {} },
  ]);
  expect(pile[0]).toMatchObject({ finDeLecture: true });
  expect(depilerUneFiche(suite)).toHaveLength(1);
  expect(depilerUneFiche([])).toEqual([]);
});

test('nobody goes back from a page to the same page', () => {
  const pile = [livre('B-1'), auteur('A-1'), livre('B-1'), maison('M-1')];
  expect(retirerDeLaPile(pile, auteur('A-1'))).toEqual([livre('B-1'), maison('M-1')]);
  expect(retirerDeLaPile(pile, collection('M-1', 'Polar'))).toEqual(pile);
});

test('the pages of a joined publisher show the one that stays', () => {
  const gardee: FicheEmpilee = { ...maison('M-2'), memoire: { position: 40 } };
  expect(remplacerLaMaisonDansLaPile([livre('B-1'), gardee, maison('M-1')], 'M-1', 'M-2')).toEqual([
    livre('B-1'),
    gardee,
  ]);
  const pile = [maison('M-1'), collection('M-1', 'Polar'), collection('M-2', 'Polar')];
  expect(remplacerLaMaisonDansLaPile(pile, 'M-1', 'M-2')).toEqual([
    { ...maison('M-2'), memoire: {} },
    { ...collection('M-2', 'Polar'), memoire: {} },
  ]);
});
