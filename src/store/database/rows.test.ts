import { beforeEach, expect, test, vi } from 'vitest';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { base } from './base';
import { nouvelIdentifiant } from './identifiers';
import { editionsDuLivre, ficheDuLivre, horsEnvies, lireLesAuteurs, versLivre } from './rows';
import { ecrireReglage, lireReglage } from './setting-rows';
import { attacherMots, MOTS, motsDe } from './words';

beforeEach(() => {
  viderLaBibliotheque();
  base.executer("INSERT INTO livres (id, titre) VALUES ('B1', 'Un'), ('B2', 'Deux')");
});

test('identifiers of one millisecond differ by their count', () => {
  vi.useFakeTimers({ now: Date.UTC(2026, 8, 14, 10) });
  const [debut, premier] = /^(B-mu12ngg0-)(\w+)$/.exec(nouvelIdentifiant('B'))!.slice(1);
  expect(nouvelIdentifiant('B')).toBe(`${debut}${(Number.parseInt(premier!, 36) + 1).toString(36)}`);
  vi.useRealTimers();
});

test('words with one key are one word, under the spelling met first', () => {
  attacherMots(MOTS.themes, 'B1', ['Forêt', ' ', null, 'foret', '!', 'Лес', 'Mer']);
  attacherMots(MOTS.themes, 'B2', ['FORÊT']);
  attacherMots(MOTS.themes, 'B1', ['Mer', 'Forêt']);
  expect(motsDe(MOTS.themes, 'B1')).toEqual(['Forêt', 'Лес', 'Mer']);
  expect(motsDe(MOTS.themes, 'B2')).toEqual(['Forêt']);
});

test('a book reads its lists, whatever they hold, and keeps its keys to itself', () => {
  const ligne = { id: 'B1', titre: 'Un', recherche: 'un', triTitre: 'un', triAuteur: 'un', lieuEnvie: '{}' };
  expect(versLivre(ligne)).toEqual({ id: 'B1', titre: 'Un', lieuEnvie: '{}', themes: [], etiquettes: [] });
  expect(versLivre({ auteurs: '["Ana"]', themes: 'cassé', tags: '["lu"]' })).toEqual({
    auteurs: ['Ana'],
    themes: [],
    etiquettes: ['lu'],
  });
});

test('an edition names its persons by role, in their order', () => {
  base.executer(`
    INSERT INTO auteurs (id, nomAffichage, nom, nomNormalise) VALUES ('A1', 'Ana', 'Ana', 'ana'), ('A2', 'Bo', 'Bo', 'bo');
    INSERT INTO editions (id, livreId) VALUES ('E2', 'B1'), ('E1', 'B1'), ('E3', 'B2');
    INSERT INTO edition_personne VALUES ('E1', 'A1', 'Traducteur', 2), ('E1', 'A2', 'Traducteur', 1), ('E1', 'A1', 'Lecteur', 1);
    INSERT INTO livre_auteur VALUES ('B1', 'A2', 'Auteur', 1);`);
  const [premiere, seconde] = editionsDuLivre('B1');
  expect(premiere).toMatchObject({ id: 'E1', editeur: null, traducteur: 'Bo, Ana', narrateur: 'Ana' });
  expect(premiere!.personnes[0]).not.toHaveProperty('editionId');
  expect(seconde).toMatchObject({ id: 'E2', personnes: [], traducteur: '' });
  expect(lireLesAuteurs('B1')).toMatchObject([{ id: 'A2', role: 'Auteur', languesEcriture: [] }]);
  expect(ficheDuLivre('B1')).toEqual({ recherche: 'un bo ana', triTitre: 'un', triAuteur: 'bo' });
  expect(ficheDuLivre('absent')).toBeNull();
});

test('a book without a status is no wish', () => {
  base.lancer("UPDATE livres SET etatLecture = 'envie' WHERE id = 'B2'");
  expect(base.toutes(`SELECT l.id FROM livres l WHERE ${horsEnvies('l')}`)).toEqual([{ id: 'B1' }]);
});

test('a setting without a value reads like one that was never set', () => {
  expect(lireReglage('mode', 'couverture')).toBe('couverture');
  ecrireReglage('mode', 'liste');
  expect(lireReglage('mode', 'couverture')).toBe('liste');
  ecrireReglage('mode', null);
  expect(lireReglage('mode', 'couverture')).toBe('couverture');
});
