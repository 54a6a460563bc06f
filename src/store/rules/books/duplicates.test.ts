import { expect, test } from 'vitest';
import { estDejaChezMoi, livresQuiRessemblent, natureDuDoublon, phraseDeLEditionTrouvee } from './duplicates';

const A = { id: 'A' };
const B = { id: 'B' };

test.each<[string, Parameters<typeof natureDuDoublon>[0], string, boolean]>([
  ['the same book twice', { parIsbn: A, parTitreAuteur: { id: 'A' } }, 'meme-edition', true],
  ['two books: the title wins', { parIsbn: A, parTitreAuteur: B, titreFiable: true }, 'meme-livre', true],
  ['the title alone', { parIsbn: null, parTitreAuteur: B }, 'meme-livre', true],
  ['the ISBN alone', { parIsbn: A }, 'meme-edition', true],
  ['the ISBN of another title', { parIsbn: A, titreFiable: true }, 'isbn-en-conflit', false],
  ['nothing', {}, 'absent', false],
])('found by %s', (_, trouves, nature, dejaLa) => {
  const reponse = natureDuDoublon(trouves);
  expect(reponse).toBe(nature);
  expect(estDejaChezMoi(reponse)).toBe(dejaLa);
});

test('a found edition is told in one line', () => {
  expect(phraseDeLEditionTrouvee({ editeur: 'Lierre', annee: 1998, pages: 320 })).toBe('Lierre · 1998 · 320 p.');
  expect(phraseDeLEditionTrouvee({ annee: 0, pages: 320 })).toBe('320 p.');
  expect(phraseDeLEditionTrouvee({})).toBe('');
});

const LIVRES = [
  { id: '1', titre: 'L’Île', auteurs: ['Jeanne Dupont'] },
  { id: '2', titre: 'Île', auteurs: ['Luc Petit', 'Dupont, J.'] },
  { id: '3', titre: 'Ile', auteurs: [] },
  { id: '4', titre: 'Île noire', auteurs: ['Jeanne Dupont'] },
  { id: '5', titre: '雪国', auteurs: ['川端康成'] },
  { id: '6', titre: 'Le Retour (XIII, tome 7)', auteurs: ['Yann'] },
  { id: '7', titre: 'Programmer en C', auteurs: ['Yann'] },
];

test.each<[string, Parameters<typeof livresQuiRessemblent>[0], string[]]>([
  ['its title and a family name', { titre: 'ÎLE', auteur: 'Anne Dupont' }, ['1', '2', '3']],
  ['another author', { titre: 'Île', auteur: 'Ana Lune' }, ['3']],
  ['its title alone', { titre: 'Île', auteur: '…' }, ['1', '2', '3']],
  ['the book itself left out', { titre: 'Île', id: '1' }, ['2', '3']],
  ['another script', { titre: '雪国' }, ['5']],
  ['an album of its series', { titre: 'Le Retour' }, ['6']],
  ['one of another series', { titre: 'Le Retour (Thorgal, tome 3)' }, []],
  ['another language', { titre: 'Programmer en C++' }, []],
  ['no title', { titre: ' ! ', auteur: 'Dupont' }, []],
])('books that look like %s', (_, cherche, ids) => {
  expect(livresQuiRessemblent(cherche, LIVRES).map(({ id }) => id)).toEqual(ids);
});
