import { beforeEach, expect, test, vi } from 'vitest';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { base } from '../database/base';
import { POURQUOI_A_ACQUERIR } from '../database/repairs';
import { lireLeBilanDesEnvies, migrerLesEnvies } from './old-wishes';

const QUAND = new Date(Date.UTC(2026, 8, 14, 10));

const lire = (sql: string) => base.toutes<Record<string, unknown>>(sql).map((ligne) => Object.values(ligne));

const envies = () =>
  lire(`SELECT l.titre, l.rangEnvie, e.isbn FROM livres l JOIN editions e ON e.id = l.exemplaireId
        WHERE l.etatLecture = 'envie' ORDER BY l.rangEnvie`);

beforeEach(() => {
  viderLaBibliotheque();
  base.executer(`
    INSERT INTO livres (id, titre, etatLecture, exemplaireId, rangEnvie) VALUES
      ('B1', 'Déjà là', 'Lu', 'E1', NULL), ('B2', 'Déjà voulu', 'envie', 'E2', 1);
    INSERT INTO editions (id, livreId, isbn, possession) VALUES
      ('E1', 'B1', '9782000000011', 'Possédé'), ('E2', 'B2', '9782000000028', 'envie');
    INSERT INTO auteurs (id, nomAffichage, prenom, nom, nomNormalise) VALUES ('A1', 'Ana Sol', 'Ana', 'Sol', 'sol ana')`);
});

function noter(...lignes: [id: string, titre: string, isbn: string, autres?: Record<string, unknown>][]): void {
  lignes.forEach(([id, titre, isbn, autres = {}], rang) => {
    const envie = { id, rang, titre, isbn, dateReperage: '2024-05-01', ...autres };
    const colonnes = Object.keys(envie);
    base.lancer(
      `INSERT INTO envies (${colonnes.join(', ')}) VALUES (${colonnes.map(() => '?').join(', ')})`,
      Object.values(envie),
    );
  });
}

test('old wishes follow the wishes there are; a book already owned is no wish', () => {
  noter(
    [
      'W1',
      'Un',
      '',
      {
        auteur: 'Ana Sol',
        ouLeTrouver: ' Chez Léo ',
        pourquoi: 'pour la mer',
        couverture: 'HTTPS://x.fr/c.jpg',
        genre: 'Inconnu',
        wikidata: 'Q12',
        anneeOeuvre: 1950,
      },
    ],
    ['W2', 'Autre titre', '9782000000011'],
    ['W3', 'Deux', '9782000000035', { auteur: 'Bo Lin', couverture: 'file:///documents/c.jpg' }],
  );
  const bilan = migrerLesEnvies(QUAND);
  expect(bilan).toEqual({
    migrees: 2,
    auteursRattaches: 1,
    fichesCreees: 1,
    lieuxLibres: 1,
    sansAuteur: 0,
    deCote: [{ id: 'W2', titre: 'Autre titre', livreId: 'B1' }],
    quand: QUAND.toISOString(),
  });
  expect(lireLeBilanDesEnvies()).toEqual(bilan);
  expect(envies()).toEqual([
    ['Déjà voulu', 1, '9782000000028'],
    ['Un', 2, null],
    ['Deux', 3, '9782000000035'],
  ]);
  expect(
    base.premiere(`SELECT motEnvie, gardeeLe, lieuEnvie, l.wikidata, genre, anneePublication, l.dateAjout, couvertureUrl
                   FROM livres l JOIN editions e ON e.livreId = l.id WHERE titre = 'Un'`),
  ).toEqual({
    motEnvie: 'pour la mer',
    gardeeLe: '2024-05-01',
    lieuEnvie: '{"type":"libre","nom":"Chez Léo"}',
    wikidata: 'Q12',
    genre: '',
    anneePublication: 1950,
    dateAjout: '2024-05-01',
    couvertureUrl: 'HTTPS://x.fr/c.jpg',
  });
  // What was set aside stays, and a second launch has nothing to tell.
  expect(migrerLesEnvies()).toBeNull();
  expect(lireLeBilanDesEnvies()).toEqual(bilan);
  expect(lire('SELECT id FROM envies')).toEqual([['W2']]);
});

test('an ISBN that another wish holds is left blank, and both are kept', () => {
  noter(['W1', 'Un', '9782000000028'], ['W2', 'Deux', '9782000000042'], ['W3', 'Trois', '9782000000042']);
  expect(migrerLesEnvies(QUAND)).toMatchObject({ migrees: 3, sansAuteur: 3 });
  expect(envies().map(([titre, , isbn]) => [titre, isbn || null])).toEqual([
    ['Déjà voulu', '9782000000028'],
    ['Un', null],
    ['Deux', '9782000000042'],
    ['Trois', null],
  ]);
});

test('a wish that resists stays in its table, and the others go', () => {
  const dit = vi.spyOn(console, 'warn').mockImplementation(() => {});
  base.executer(`CREATE TEMP TRIGGER refus BEFORE INSERT ON main.livres WHEN new.titre = 'Deux'
                 BEGIN SELECT RAISE(ABORT, 'non'); END`);
  noter(['W1', 'Un', ''], ['W2', 'Deux', ''], ['W3', 'Trois', '']);
  expect(migrerLesEnvies(QUAND)).toMatchObject({ migrees: 2 });
  expect(migrerLesEnvies(QUAND)).toBeNull();
  expect(dit).toHaveBeenCalledTimes(2);
  expect(lire('SELECT id FROM envies')).toEqual([['W2']]);
  base.executer('DROP TRIGGER refus');
  expect(migrerLesEnvies(QUAND)).toMatchObject({ migrees: 1 });
  expect(envies().map(([titre, rang]) => [titre, rang])).toEqual([
    ['Déjà voulu', 1],
    ['Un', 2],
    ['Trois', 3],
    ['Deux', 4],
  ]);
  dit.mockRestore();
});

test('a book by two authors that was still to be acquired keeps two', () => {
  noter(['W1', 'À deux', '', { auteur: 'Ana Sol, Bo Lin', pourquoi: POURQUOI_A_ACQUERIR }]);
  migrerLesEnvies(QUAND);
  expect(lire('SELECT nomAffichage FROM livre_auteur JOIN auteurs ON id = auteurId ORDER BY ordre')).toEqual([
    ['Ana Sol'],
    ['Bo Lin'],
  ]);
});
