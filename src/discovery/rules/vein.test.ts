import { expect, test } from 'vitest';
import {
  cleDeLEpingle,
  type DepartDeLaVeine,
  dOuPartLaVeine,
  envieDeLaVeine,
  initialeDuNom,
  introuvablesEnListe,
  lignesDeLAuteurPropose,
  motsPourEpingler,
  parleDUneCarteDeLaVeine,
  resultatEpingleLe,
  sansTesAuteurs,
  texteDeLEpingle,
} from './vein';

const auteur = (nom: string, auteurId = ''): DepartDeLaVeine => ({ sorte: 'auteur', nom, auteurId, portrait: '' });
const livre = (titre: string, de = '', livreId = ''): DepartDeLaVeine => ({
  sorte: 'livre',
  livreId,
  titre,
  auteur: de,
  couverture: '',
});

test.each<[string, DepartDeLaVeine, string[], string]>([
  ['"que" keeps its e before an h', auteur('Hortense  Ivry'), [], 'Dans la même veine que Hortense Ivry.'],
  ['and loses it before a vowel', auteur('Émile Roc'), [], 'Dans la même veine qu’Émile Roc.'],
  ['"de" loses it before an h', livre('Sel', 'Hortense Ivry'), [], 'Dans la même veine que « Sel », d’Hortense Ivry.'],
  ['an author’s chip says nothing of a book', livre('Sel'), ['primes'], 'Dans la même veine que « Sel ».'],
  [
    'chips pile up in the order of the touches',
    auteur('Luc Roc'),
    ['autreEpoque', 'autrePays'],
    'Dans la même veine que Luc Roc. Et maintenant : d’une autre époque que l’auteur modèle ; d’un autre pays que l’auteur modèle.',
  ],
  ['a nameless author asks nothing', auteur(' '), ['primes'], ''],
  ['nor does a book without a title', livre(' ', 'Luc Roc'), [], ''],
])('%s', (_, modele, relances, envie) => {
  expect(envieDeLaVeine({ modele, relances })).toBe(envie);
});

test('a long wish is cut, never inside an emoji', () => {
  const envie = [...envieDeLaVeine({ modele: livre('🌊'.repeat(700)) })];
  expect([envie.length, envie.at(-1)]).toEqual([600, '🌊']);
});

test.each<[DepartDeLaVeine, string, string]>([
  [livre('Sel', '', 'B-1'), 'livre:B-1', 'Dans la veine de « Sel »'],
  [livre(' '), '', 'Dans la veine de'],
  [auteur('Luc Roc', 'A-1'), 'auteur:A-1', 'Dans la veine de Luc Roc'],
  [auteur('Émile Zola', 'A-2'), 'auteur:A-2', 'Dans la veine d’Émile Zola'],
  [auteur('Mona Vérel-Dutour'), 'auteur:mona verel dutour', 'Dans la veine de Mona Vérel-Dutour'],
])('the pin and the head of %j', (modele, cle, ligne) => {
  expect([cleDeLEpingle(modele), dOuPartLaVeine(modele)]).toEqual([cle, ligne]);
});

test('the reader’s own authors are known in any script', () => {
  const proposes = [{ auteur: 'EMILE ZOLA' }, { auteur: 'Иван Северов' }, { auteur: '南 春子' }];
  expect(sansTesAuteurs(proposes, ['Émile Zola', '南 春子', ''])).toEqual([{ auteur: 'Иван Северов' }]);
});

test('a proposed author is told by country, life and writing trades first', () => {
  const personne = {
    nationalite: 'française',
    dateNaissance: '1950-04-02',
    genrePersonne: 'Féminin',
    metiers: 'professeur, traducteur ou traductrice, poète ou poétesse, chimiste',
  };
  expect(lignesDeLAuteurPropose(personne)).toEqual({
    vie: 'France · Née en 1950',
    metiers: 'poétesse · traductrice · professeur',
  });
  expect(lignesDeLAuteurPropose(null)).toEqual({ vie: '', metiers: '' });
});

test('a card is spoken with its place, then its reason', () => {
  const carte = { titre: 'Sel', auteur: 'Luc Roc', annee: '1990', lien: 'La mer.' };
  expect(parleDUneCarteDeLaVeine(carte, 1)).toBe('Sel, Luc Roc, 1990. 2 sur 3. La mer.');
  expect(parleDUneCarteDeLaVeine({ ...carte, lien: null }, 0, 2, { auteur: true })).toBe('Luc Roc. 1 sur 2.');
  expect(parleDUneCarteDeLaVeine({ titre: 'Où es-tu ?' }, 0, 2)).toBe('Où es-tu ? 1 sur 2.');
});

test('unfound names make a list from two on, and of six at most', () => {
  const noms = Array.from({ length: 8 }, (_, rang) => ({ titre: rang === 0 ? 'Sel' : '', auteur: `Luc ${rang}` }));
  expect(introuvablesEnListe(noms)).toBeNull();
  expect(introuvablesEnListe(noms, { auteurs: true })?.noms).toHaveLength(6);
});

test('a pin counts what it keeps', () => {
  expect(motsPourEpingler('auteur', 2)).toBe('Épingler ces deux auteurs');
  expect(texteDeLEpingle('livre', 1)).toBe('Pagelin ne relance pas la recherche : tu retrouves cette lecture ici.');
});

test('small lines', () => {
  expect(resultatEpingleLe(new Date(2026, 7, 1, 0, 5).toISOString())).toBe('Résultat épinglé le 1er août');
  expect(resultatEpingleLe('hier')).toBe('Résultat épinglé');
  expect(['Anouk de la roche ', ' '].map(initialeDuNom)).toEqual(['R', '']);
});
