import { expect, test } from 'vitest';
import { phraseDuRemplacementFait } from './data-sentences';

test.each<[string, Parameters<typeof phraseDuRemplacementFait>, string]>([
  ['a backup without a book has nothing to list', [{ ok: true }, ''], 'Ta bibliothèque a été remplacée.'],
  [
    'a photo that could not be put in place is told after what came',
    [{ ok: true, pasPoses: { photos: 1, voix: 0 } }, '2 livres'],
    'Ta bibliothèque a été remplacée : 2 livres. Récupération partielle : 1 photo n’a pas pu se poser.',
  ],
])('%s', (_, bilan, phrase) => {
  expect(phraseDuRemplacementFait(...bilan)).toBe(phrase);
});
