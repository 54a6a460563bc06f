import { expect, test } from 'vitest';
import {
  annonceDUnEmbleme,
  casesDeLaGrilleDesEmblemes,
  emblemePropre,
  initialeDuPrenom,
  leNomDeLaBibliotheque,
  nomDeBibliothequePropre,
  parleDuRondDeProfil,
  prenomPropre,
} from './profile';

test.each([
  ['Ana', 'La bibliothèque d’Ana'],
  [' Élise ', 'La bibliothèque d’Élise'],
  ['Yves', 'La bibliothèque d’Yves'],
  ['Hugo', 'La bibliothèque de Hugo'],
  ['  ', ''],
])('the library of "%s"', (prenom, nom) => {
  expect(leNomDeLaBibliotheque(null, prenom)).toBe(nom);
});

test('a reader who emptied the name wants none', () => {
  expect(leNomDeLaBibliotheque('', 'Ana')).toBe('');
  expect(leNomDeLaBibliotheque(' Chez nous ', 'Ana')).toBe('Chez nous');
});

test('names are kept short, and whole', () => {
  expect(prenomPropre(`  Jean \n Luc ${'🌙'.repeat(20)}`)).toBe(`Jean Luc ${'🌙'.repeat(11)}`);
  expect(nomDeBibliothequePropre(`${'a'.repeat(39)}🌙b`)).toBe('a'.repeat(39));
  expect(nomDeBibliothequePropre(null)).toBe('');
});

test('the initial of a name', () => {
  expect([' élise', '🌙 Ana', ''].map(initialeDuPrenom)).toEqual(['É', '🌙', '']);
});

test('the faces to choose from depend on what there is to show', () => {
  expect(casesDeLaGrilleDesEmblemes({ prenom: '', avecLaPhoto: false })).toHaveLength(8);
  const toutes = casesDeLaGrilleDesEmblemes({ prenom: 'Ana', avecLaPhoto: true });
  expect(toutes).toHaveLength(10);
  expect(toutes.slice(0, 3)).toEqual(['photo', 'initiale', 'plume']);
});

test('a face in words', () => {
  expect(parleDuRondDeProfil('lampe')).toBe('Ton emblème, Lampe. Pour qui lit tard');
  expect(parleDuRondDeProfil('lampe', true)).toBe('Ton emblème, Photo');
  expect(annonceDUnEmbleme('plume')).toBe('Plume. Pour qui écrit dans les marges.');
  expect(annonceDUnEmbleme('lune')).toBe('Initiale. Ton nom, comme sur une page de garde.');
  expect([emblemePropre('chat'), emblemePropre('lune'), emblemePropre(null)]).toEqual(['chat', 'initiale', 'initiale']);
});
