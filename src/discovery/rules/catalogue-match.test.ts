import { expect, test } from 'vitest';
import {
  cleDeLaDecouverte,
  correspondAuCatalogue,
  editionFrancaise,
  livreDuCatalogue,
  oeuvreQuiCorrespond,
  questionsDeLaDecouverte,
} from './catalogue-match';

const DECOUVERTE = {
  titre: 'L’Étoile du soir',
  titreOriginal: 'Evening Star',
  auteur: 'Jeanne Orvalle',
  livreId: null,
  lien: ' ',
  court: 'Une voix proche.',
  traits: [4, 2, 2, 9],
  naissance: 1950,
};

test('one key for the spellings of one book', () => {
  expect(cleDeLaDecouverte(DECOUVERTE)).toBe('etoile du soir|orvalle');
  expect(cleDeLaDecouverte({ titre: 'etoile du soir', auteur: 'Orvalle, Jeanne' })).toBe('etoile du soir|orvalle');
  expect(cleDeLaDecouverte({ titre: 'Белая ночь', auteur: '' })).toBe('белая ночь|');
});

test.each<[string, string, string[], boolean]>([
  ['the same title', 'Étoile du soir', ['Orvalle'], true],
  ['a subtitle', 'L’étoile du soir : roman', ['Luc Petit', 'Jeanne Orvalle'], true],
  ['the original title', 'The Evening Star', ['J. Orvalle'], true],
  ['half a word of the title', 'Étoile du soirée', ['Orvalle'], false],
  ['another author', 'L’Étoile du soir', ['Petit'], false],
  ['no author', 'L’Étoile du soir', [], false],
  ['no title', '', ['Orvalle'], false],
])('a work with %s', (_, titre, auteurs, oui) => {
  expect(correspondAuCatalogue(DECOUVERTE, { titre, auteurs })).toBe(oui);
});

test('a book without an author matches nothing', () => {
  expect(correspondAuCatalogue({ titre: 'La Mer', auteur: '' }, { titre: 'La Mer', auteurs: '' })).toBe(false);
});

test.each([
  ['both titles', DECOUVERTE, ['L’Étoile du soir', 'Evening Star']],
  ['an Arabic title, by its author', { titre: 'كتاب', titreOriginal: 'كتاب', auteur: 'Nour  Sabir' }, ['Nour Sabir']],
  ['nothing for a title of one letter', { titre: 'V', titreOriginal: '', auteur: 'Ana' }, []],
])('the catalogues are asked for %s', (_, decouverte, questions) => {
  expect(questionsDeLaDecouverte(decouverte)).toEqual(questions);
});

test('the catalogue tells what the book is, the AI why it is there', () => {
  const oeuvres = [
    { titre: 'Autre', auteur: 'Jeanne Orvalle' },
    {
      titre: ' L’étoile du soir ',
      auteur: 'Luc Petit, Jeanne Orvalle',
      annee: '1978',
      isbn: '207036822X',
      pages: '210',
      source: 'BnF',
      cles: ['', '/works/OL1W'],
    },
  ];
  const oeuvre = oeuvreQuiCorrespond(DECOUVERTE, oeuvres);
  expect(oeuvre).toBe(oeuvres[1]);
  expect(livreDuCatalogue(DECOUVERTE, oeuvres[1]!, null)).toEqual({
    cle: 'etoile du soir|petit',
    titre: 'L’étoile du soir',
    auteur: 'Luc Petit, Jeanne Orvalle',
    annee: '1978',
    anneeEdition: '1978',
    editeur: '',
    isbn: '9782070368228',
    pages: '210',
    langue: '',
    couverture: '',
    source: 'BnF',
    cles: ['/works/OL1W'],
    resume: '',
    resumeLu: false,
    livreId: null,
    lien: null,
    court: 'Une voix proche.',
    pourToi: null,
    traits: [2, 4],
    naissance: 1950,
  });
  expect(livreDuCatalogue(DECOUVERTE, oeuvres[1]!, { annee: '2004', editeur: 'Lune', pages: '' })).toMatchObject({
    annee: '1978',
    anneeEdition: '2004',
    editeur: 'Lune',
    pages: '210',
    source: 'Open Library',
  });
});

test('without a French edition among the work’s own, another record’s completes it', () => {
  const decouverte = { ...DECOUVERTE, titreOriginal: 'Evening Star' };
  const anglaise = { titre: 'Evening Star', isbn: '9780241453513', langue: 'en' };
  const tome = { titre: 'L’Étoile du soir. 2', auteur: 'Jeanne Orvalle', isbn: '9782070368229', langue: 'fr' };
  // An old record doesn't tell the language.
  const livre = { titre: 'L’Étoile du soir', auteur: 'Jeanne Orvalle', isbn: '207036822X', source: 'BnF' };
  const edition = editionFrancaise(decouverte, [anglaise], [tome, livre]);
  const oeuvre = { titre: 'Evening Star', auteur: 'Jeanne Orvalle', source: 'Open Library', cles: ['/works/OL1W'] };
  expect(livreDuCatalogue(decouverte, oeuvre, edition)).toMatchObject({
    titre: 'L’Étoile du soir',
    isbn: '9782070368228',
    source: 'Open Library + BnF',
    cles: ['/works/OL1W'],
  });
  expect(editionFrancaise(decouverte, [anglaise], [tome])).toBeNull();
});
