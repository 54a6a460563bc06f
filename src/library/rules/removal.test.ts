import { expect, test } from 'vitest';
import { ceQueEffaceLEffacer, ceQueGardeJeNeLAiPlus, laSuppressionDuLivre } from './removal';

test.each<[string, Parameters<typeof ceQueGardeJeNeLAiPlus>]>([
  ['', [0, {}]],
  [' Sa trace reste dans ton carnet.', [1, {}]],
  [' Ses 12 traces restent dans ton carnet.', [12, {}]],
  [' Ses 1\u202F234 traces restent dans ton carnet.', [1234, {}]],
  [' Ta note reste dans ton carnet.', [0, { note: true }]],
  [' Sa trace et ton impression restent dans ton carnet.', [1, { impression: true }]],
  [' Ses 2 traces, ton impression et ta note restent dans ton carnet.', [2, { impression: true, note: true }]],
])('a book that leaves home keeps:%s', (suite, livre) => {
  const depart = 'Il quitte tes étagères. Tu le retrouves dans Mes livres, sous Plus chez moi.';
  expect(ceQueGardeJeNeLAiPlus(...livre)).toBe(depart + suite);
});

test.each<[string, Parameters<typeof ceQueEffaceLEffacer>]>([
  ['Le livre disparaît. On ne pourra pas le retrouver.', []],
  ['Le livre et sa trace disparaissent. On ne pourra pas les retrouver.', [1]],
  [
    'Le livre, ses 5 traces et ton impression disparaissent. On ne pourra pas les retrouver.',
    [5, { impression: true }],
  ],
])('%s', (phrase, livre) => {
  expect(ceQueEffaceLEffacer(...livre)).toBe(phrase);
});

test.each<[string, Parameters<typeof laSuppressionDuLivre>[0], string[]]>([
  ['a bare book', {}, ['Supprimer ce livre ?', '', 'Cette action est définitive.', 'Supprimer']],
  [
    'one photo',
    { traces: { total: 1, photos: 1, voix: 0 } },
    ['Supprimer ce livre et sa trace ?', 'Dont 1 photo.', 'Cette action est définitive.', 'Tout supprimer'],
  ],
  [
    'one session',
    { seances: 1 },
    ['Supprimer ce livre ?', '', 'Sa séance sera également supprimée. Cette action est définitive.', 'Tout supprimer'],
  ],
  [
    'three sessions',
    { seances: 3 },
    [
      'Supprimer ce livre ?',
      '',
      'Ses 3 séances seront également supprimées. Cette action est définitive.',
      'Tout supprimer',
    ],
  ],
  [
    'a full book',
    { traces: { total: 9, photos: 2, voix: 1 }, avecImpression: true, seances: 1 },
    [
      'Supprimer ce livre et ses 9 traces ?',
      'Dont 2 photos et 1 voix.',
      'Son impression et sa séance seront également supprimées. Cette action est définitive.',
      'Tout supprimer',
    ],
  ],
])('the last question about %s', (_, livre, [question, precision, consequence, action]) => {
  expect(laSuppressionDuLivre(livre)).toMatchObject({ question, precision, consequence, action });
});
