import { expect, test } from 'vitest';
import {
  libelleDeLaCarteDuCarrousel,
  libelleDePartager,
  messageDesFormatsEnregistres,
  panneDuPartage,
  phraseDeLaPanne,
} from './share-words';

test('the share button follows a run of several cards', () => {
  expect(libelleDePartager('story', 1)).toBe('Partager');
  expect(libelleDePartager('story', 5)).toBe('Partager les 5 stories');
  expect(libelleDePartager('carre', 5, 1)).toBe('Image 2 sur 5');
  expect(libelleDeLaCarteDuCarrousel(1, 5, 'Les pays')).toBe('Carte 2 sur 5, Les pays.');
  expect(libelleDeLaCarteDuCarrousel(0, 5)).toBe('Carte 1 sur 5.');
  expect(messageDesFormatsEnregistres('carre', 3)).toBe('3 images enregistrées dans tes photos');
  expect(messageDesFormatsEnregistres('story', 1)).toBe('Story enregistrée dans tes photos');
});

test.each<[string, number, boolean, string]>([
  [
    'accesRefuse',
    3,
    true,
    'Sans l’accès à tes photos, les images ne peuvent pas y être rangées. Tu peux toujours passer par « Partager ».',
  ],
  [
    'accesRefuse',
    1,
    false,
    'Sans l’accès à tes photos, l’image ne peut pas y être rangée. Tu peux toujours la partager par « Story » ou « Image ».',
  ],
  [
    'sansPhotos',
    1,
    true,
    'Ranger l’image dans tes photos demande une brique qu’Expo Go ne contient pas. Passe par « Partager » : la feuille du téléphone propose « Enregistrer l’image ».',
  ],
  [
    'sansPhotographe',
    2,
    true,
    'Fabriquer l’image demande une brique qu’Expo Go ne contient pas. Elle marchera dans la vraie application.',
  ],
  [
    'partageIndisponible',
    1,
    true,
    'Ce téléphone ne sait pas partager de fichier. Le bouton de gauche range l’image dans tes photos.',
  ],
])('%s with %i cards', (panne, combien, dansLaFeuille, phrase) => {
  expect(panneDuPartage(panne, combien, dansLaFeuille)).toBe(phrase);
});

test('an error without a reason is told by what was being done', () => {
  const rate = new Error('disk full');
  expect(phraseDeLaPanne('enregistrer', rate, 2, true)).toBe(
    'Les images n’ont pas pu être rangées dans tes photos. Réessaie dans un instant.',
  );
  expect(phraseDeLaPanne('partager', rate)).toBe('L’image n’a pas pu être fabriquée. Réessaie dans un instant.');
  expect(phraseDeLaPanne('enregistrer', Object.assign(rate, { panne: 'sansPhotographe' }))).toMatch(/^Fabriquer/);
});
