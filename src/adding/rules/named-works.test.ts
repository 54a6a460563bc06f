import { expect, test } from 'vitest';
import { oeuvresDeLAuteurLu } from './named-works';

const [LE_ROMAN, SON_ETUDE] = ['The Old Man and the Sea', 'Le Vieil Homme et la Mer, Ernest Hemingway'];
const [LES_CONTES, ILLUSTRES] = ['Contes de Perrault', 'Contes de Perrault illustrés'];

test.each<[string, string, string, [titre: string, auteur: string][], string[]]>([
  [
    'a novel before its study guide',
    'Le Vieil Homme et la Mer',
    'Hemingway, Ernest',
    [
      [SON_ETUDE, 'Ernest Dupuis'],
      [LE_ROMAN, 'Ernest Hemingway'],
    ],
    [LE_ROMAN],
  ],
  [
    'the same where the guide is filed under the novelist',
    'Le Vieil Homme et la Mer',
    'Ernest Hemingway',
    [
      [SON_ETUDE, 'Ernest Hemingway'],
      [LE_ROMAN, 'Ernest Hemingway'],
    ],
    [LE_ROMAN],
  ],
  [
    'the same where the phone has read title and author as one text',
    'LE VIEIL HOMME ET LA MER ERNEST HEMINGWAY',
    '',
    [
      [SON_ETUDE, 'Ernest Dupuis'],
      [LE_ROMAN, 'Ernest Hemingway'],
    ],
    [LE_ROMAN],
  ],
  [
    'a book whose title names its author',
    'CONTES DE PERRAULT',
    '',
    [
      [LES_CONTES, 'Charles Perrault'],
      [ILLUSTRES, 'Charles Perrault'],
    ],
    [LES_CONTES, ILLUSTRES],
  ],
  [
    'a title without its author before one by somebody whose name is a word of it',
    'Le Petit Prince',
    '',
    [
      ['Le Petit Prince', 'Antoine de Saint-Exupéry'],
      ['Le Petit Prince et la Rose', 'Marie Petit'],
      ['Le Prince', 'Marc Petit'],
    ],
    ['Le Petit Prince', 'Le Petit Prince et la Rose', 'Le Prince'],
  ],
  [
    'a life without its author before what that person wrote',
    'Victor Hugo',
    '',
    [
      ['Victor Hugo', 'Alain Decaux'],
      ['Victor Hugo', 'Victor Hugo'],
    ],
    ['Victor Hugo', 'Victor Hugo'],
  ],
  [
    'whatever was found, where the catalogue writes the author in another way',
    'La Vie devant soi',
    'Émile Ajar',
    [['La Vie devant soi', 'Romain Gary']],
    ['La Vie devant soi'],
  ],
])('%s', (_, titre, auteur, trouvees, gardees) => {
  const oeuvres = trouvees.map(([titre, auteur]) => ({
    ...{ titre, auteur, annee: '', couverture: '', nbEditions: 1, cles: [], source: '' },
  }));
  const { oeuvres: siennes } = oeuvresDeLAuteurLu({ etat: 'trouve', oeuvres, muets: [] }, { titre, auteur });
  expect(siennes.map((oeuvre) => oeuvre.titre)).toEqual(gardees);
});
