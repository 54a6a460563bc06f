import { expect, test } from 'vitest';
import {
  initialesDAuteur,
  initialesDeMaison,
  personneACreer,
  personneChoisie,
  personnesAProposer,
  personnesEnSaisie,
  themesDeLAuteur,
} from './persons';

test.each([
  ['Jeanne Martin', 'JM'],
  ['Louis de la Tour', 'LT'],
  ['Jean-Paul Roux', 'JR'],
  ['Marie-Ange', 'MA'],
  ['d’Arville', 'A'],
  ['alice rose', 'AR'],
  ['Élodie', 'É'],
  ['  ', ''],
])('the initials of %s are %s', (nom, initiales) => {
  expect(initialesDAuteur(nom)).toBe(initiales);
});

test.each([
  ['Éditions de la Lune', 'ÉL'],
  ['L’Arbre Vert', 'AV'],
  ['Les Trois Ormes Bleus', 'TO'],
  ['De la', 'DL'],
  ['Ombelle', 'O'],
])('the initials of the publisher %s are %s', (nom, initiales) => {
  expect(initialesDeMaison(nom)).toBe(initiales);
});

test('a person’s own themes count before those of their books', () => {
  const livres = [{ themes: ['exil', ' '] }, { themes: ['mer', 'exil'] }];
  expect(themesDeLAuteur(['nuit', ''], livres)).toEqual(['nuit']);
  expect(themesDeLAuteur([' '], livres)).toEqual(['exil', 'mer']);
});

test('two letters are enough to propose persons who aren’t in the list yet', () => {
  const connus = [
    { id: 'P1', nomAffichage: 'Anne Roux', photo: null, role: '' },
    { id: 'P2', nomAffichage: 'Anne Blanc', photo: null, role: 'Traducteur' },
  ];
  const liste = personnesEnSaisie([connus[0]!]);
  expect(liste).toMatchObject([{ cle: 'Auteur:P1', role: 'Auteur' }]);
  const proposer = (frappe: string) => personnesAProposer(frappe, liste, () => connus).map(({ id }) => id);
  expect(proposer('  a')).toEqual([]);
  expect(proposer('an')).toEqual(['P2']);
  expect(personneChoisie(connus[1]!, 'Auteur', 12)).toMatchObject({ cle: 'P2:12', id: 'P2', role: 'Auteur' });
  expect(personneACreer(' Luc Petit ', 'Auteur', 12)).toMatchObject({
    cle: 'neuve:12',
    id: null,
    nomAffichage: 'Luc Petit',
  });
});
