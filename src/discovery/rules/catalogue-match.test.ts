import { expect, test } from 'vitest';
import {
  correspondAuCatalogue,
  editionFrancaise,
  livreDuCatalogue,
  noticesDuLivre,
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
  const anglaise = { titre: 'Evening Star', isbn: '9780241453513', langue: 'en', annee: '2021' };
  const aLaDemande = { titre: 'L’Étoile du soir', isbn: '9798640000009', langue: 'fr', annee: '2022' };
  const tome = { titre: 'L’Étoile du soir. 2', auteur: 'Jeanne Orvalle', isbn: '9782070368229', langue: 'fr' };
  // An old record doesn't tell the language.
  const livre = { titre: 'L’Étoile du soir', auteur: 'Jeanne Orvalle', isbn: '207036822X', source: 'BnF' };
  const notices = noticesDuLivre(DECOUVERTE, [tome, livre]);
  expect(notices).toEqual([livre]);
  const oeuvre = { titre: 'Evening Star', auteur: 'Jeanne Orvalle', source: 'Open Library', cles: ['/works/OL1W'] };
  const edition = editionFrancaise([anglaise, aLaDemande], notices);
  expect(livreDuCatalogue(DECOUVERTE, oeuvre, edition)).toMatchObject({
    titre: 'L’Étoile du soir',
    isbn: '9782070368228',
    source: 'Open Library + BnF',
    cles: ['/works/OL1W'],
  });
  expect(editionFrancaise([anglaise, aLaDemande], [])).toBeNull();
});

test('the newest French edition borrows the cover of another one, before a supposed or a foreign one', () => {
  const francaise = (annee: string, couverture: string, source = 'Open Library') => ({
    isbn: '9782070368228',
    langue: 'fr',
    ...{ annee, couverture, source },
  });
  const editions = [francaise('2020', ''), francaise('1990', 'https://a.example/fr.jpg')];
  const anglaise = { isbn: '9780241453513', langue: 'en', annee: '2021', couverture: 'https://a.example/en.jpg' };
  const supposee = { titre: 'Sel', auteur: 'Ana', ...francaise('2024', 'https://bnf.example/peut-etre', 'BnF') };
  const couverture = 'https://a.example/fr.jpg';
  expect(editionFrancaise([anglaise, ...editions], [])).toMatchObject({ annee: '2020', couverture });
  expect(editionFrancaise(editions, [supposee])).toMatchObject({ annee: '2024', couverture });
});
