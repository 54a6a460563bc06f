import { expect, test } from 'vitest';
import { placeDeTrouverUneLecture, tailleDeLEntree } from './entry';

test.each<[string, Parameters<typeof tailleDeLEntree>[0], { deplacee?: boolean; modifier?: boolean }, string | null]>([
  ['refused', { permise: false, livres: 3 }, { deplacee: true }, null],
  ['under a reading', { widget: 'lecture', livres: 3 }, {}, 'enBas'],
  ['all books read', { livres: 3 }, {}, 'enHaut'],
  ['once moved', { livres: 3 }, { deplacee: true }, 'dansLOrdre'],
  ['while sections are moved', { widget: 'pile' }, { modifier: true }, 'dansLOrdre'],
  ['without a book, even once moved', {}, { deplacee: true }, 'carte'],
  ['without a book, while sections are moved', {}, { modifier: true }, null],
])('%s', (_, accueil, ordre, place) => {
  expect(placeDeTrouverUneLecture({ entree: tailleDeLEntree({ permise: true, ...accueil }), ...ordre })).toBe(place);
});
