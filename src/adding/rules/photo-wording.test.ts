import { expect, test } from 'vitest';
import * as mots from './photo-wording';

test.each<[string, string]>([
  [mots.rangEnLettres(3), 'troisième'],
  [mots.rangEnLettres(21), '21e'],
  [mots.rangEnLettres(2.5), ''],
  [mots.photoQuiSeLit(0), 'La photo se lit…'],
  [mots.photoQuiSeLit(2), 'La deuxième photo se lit…'],
  [mots.numeroDeLaPhoto(-3), 'Photo 1'],
  [mots.numeroDeLaPhoto(4), 'Photo 5'],
  [mots.compteDesPhotos(0), '0 photos'],
  [mots.ajouterLesLivres(1), 'Ajouter 1 livre'],
  [mots.rangerLesLivres(0), 'Ranger'],
  [mots.rangerLesLivres(2), 'Ranger 2 livres'],
  [mots.pourLEtagere('  '), ''],
  [mots.ceQuiAEteLu({ titre: ' Germinal ', auteur: ' ' }), 'lu : « Germinal »'],
  [mots.phraseDeLaPlace({ rang: 1 }), 'Première sur la photo.'],
  [
    mots.phraseDeLaPlace({ rang: 2, avant: 'Nana', apres: 'Pot-Bouille' }, 3),
    'Deuxième sur tes photos, entre Nana et Pot-Bouille.',
  ],
  [mots.phraseDeLaPlace({ rang: 0, avant: 'Nana' }), ''],
  [mots.raisonDuValiderDeLaTranche({ titre: 'Nana', auteur: ' ', isbnFaux: true }), 'Il manque l’auteur.'],
  [mots.raisonDuValiderDeLaTranche({ titre: 'Nana', auteur: 'Zola' }), ''],
  [mots.etatDeLaPhotoDEtagere({ lecturePossible: false, reseau: 'sans-reseau' }), 'a-venir'],
  [mots.etatDeLaPhotoDEtagere({ lecturePossible: true, reseau: 'inconnu' }), 'allumee'],
])('%s', (dit, attendu) => {
  expect(dit).toBe(attendu);
});

test.each([
  ['one photo kept, nothing read', {}, 'La photo est restée sur ton téléphone. Rien n’a été cherché.'],
  ['photos kept', { photos: 2, lues: 5 }, 'Les photos sont restées sur ton téléphone. Seul le texte lu a été cherché.'],
  ['some photos sent', { parties: 2, photos: 3 }, '2 de tes 3 photos sont parties'],
  ['all of them', { parties: 3, photos: 3 }, 'Pour lire le reste, tes photos sont parties chez Anthropic.'],
  ['the only one', { parties: 1 }, 'Pour lire le reste, ta photo est partie chez Anthropic.'],
])('what left the phone: %s', (_, compte, phrase) => {
  expect(mots.piedDeCeQuiEstParti(compte)).toContain(phrase);
});

test('the phone says what it may have missed', () => {
  expect(mots.alerteDuTelephone({ photos: 2 }, 'une rangée')).toMatch(
    /^Le téléphone n’a lu aucun titre sur tes photos\. Une photo de plus près, une rangée à la fois, marche mieux\. Le /,
  );
  expect(mots.alerteDuTelephone({ lues: 1 })).toBe('Le téléphone n’a lu qu’un titre sur ta photo.');
  expect(mots.alerteDesTranchesIllisibles(1, 9)).toBe(
    '1 tranche sur 9 n’a pas pu être lue. Une photo de plus près, une pile à la fois, marche mieux.',
  );
});
