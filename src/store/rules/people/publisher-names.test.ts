import { expect, test } from 'vitest';
import {
  adresseDuSite,
  maisonSousUnAutreNom,
  memeMaison,
  nomDeMaison,
  nomDeMaisonPropre,
  paysDUneMaison,
  villeDuSiege,
} from './publisher-names';

test.each(['Éditions du Lierre', 'Le Lierre', 'lierre', 'Lierre (Les Éditions de)'])('%s is the Lierre', (nom) => {
  expect(nomDeMaison(nom)).toBe('lierre');
});

test.each<[string, string | string[], string]>([
  ['Éditions du Lierre (Paris)', '', 'Éditions du Lierre'],
  ['  Poche   Noire ', '', 'Poche Noire'],
  ['(Paris)', '', '(Paris)'],
  ['???', '', ''],
  ['Ã‰ditions du Lierre', '', ''],
  ['Lierre\uFFFD', '', ''],
  ['Дом книги', '', 'Дом книги'],
  ['Толстой Лев', 'Лев Толстой', ''],
  ['DUPONT-LÉGER Anne', 'Luc Petit, Anne Dupont-Leger', ''],
  ['Anne Dupont', ['Luc Petit', ''], 'Anne Dupont'],
])('the catalogue’s "%s" by %j', (nom, auteurs, propre) => {
  expect(nomDeMaisonPropre(nom, auteurs)).toBe(propre);
});

test('a publisher is found under its other names, the largest first', () => {
  const maisons = [
    { id: 'M1', nom: 'Lierre', combien: 4 },
    { id: 'M2', nom: 'Le Lierre', combien: 9 },
    { id: 'M3', nom: 'Ed', combien: 50 },
    { id: 'M4', nom: 'Les Écumes', combien: 1 },
    { id: 'M5', nom: 'Écumes', combien: 1 },
  ];
  expect(maisonSousUnAutreNom('Éditions du Lierre', maisons)).toBe('M2');
  expect(maisonSousUnAutreNom('Editions Ecumes', maisons)).toBe('M5');
  expect(maisonSousUnAutreNom('Les Éditions', maisons)).toBeNull();
  expect(maisonSousUnAutreNom('Ed.', maisons)).toBeNull();
  expect(maisonSousUnAutreNom('Дом книги', [{ id: 'M6', nom: 'Мир' }])).toBeNull();
  expect(maisonSousUnAutreNom('新潮 Books', [{ id: 'M7', nom: '岩波 Books' }])).toBeNull();
});

test('an imprint belongs to its publisher, half a word doesn’t', () => {
  expect(memeMaison('lierre', 'lierre jeunesse')).toBe(true);
  expect(memeMaison('lie', 'lierre')).toBe(false);
  expect(memeMaison('ab', 'ab')).toBe(false);
});

test.each<[string, string]>([
  ['1er arrondissement de Lyon', 'Lyon'],
  ['2e arrondissement d’Avignon', 'Avignon'],
  ['12 rue des Lilas', ''],
  ['Quai Voltaire', ''],
  ['Allée des Pins', ''],
  ['Placé-le-Lac', 'Placé-le-Lac'],
  [' Arles ', 'Arles'],
])('the head office "%s"', (libelle, ville) => {
  expect(villeDuSiege(libelle)).toBe(ville);
});

test.each<[string, string | null]>([
  [' france ', 'France'],
  ['republique tcheque', 'Tchéquie'],
  ['Cote d’ivoire', "Côte d'Ivoire"],
  ['Bretagne', null],
  [' ', null],
])('the country "%s"', (texte, pays) => {
  expect(paysDUneMaison(texte)).toBe(pays);
});

test('a web address is stored with its scheme', () => {
  expect([' lierre.fr ', 'HTTP://lierre.fr', ''].map(adresseDuSite)).toEqual([
    'https://lierre.fr',
    'HTTP://lierre.fr',
    '',
  ]);
});
