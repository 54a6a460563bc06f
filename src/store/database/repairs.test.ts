import { beforeEach, expect, test } from 'vitest';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { base } from './base';
import {
  ajouterLesPaysDeLaNationalite,
  convertirLesPaysDesMaisons,
  lireLeBilanDeLaPage12,
  migrerLesPersonnesDesEditions,
  poserLesClesDesAuteurs,
  poserLesClesDesMaisons,
  poserLesPrecisionsDesLectures,
  rattraperLesLectures,
} from './repairs';

const lire = (sql: string) => base.toutes<Record<string, unknown>>(sql).map((ligne) => Object.values(ligne));

beforeEach(viderLaBibliotheque);

test('a book marked read with an end date was read once, unless its readings say more', () => {
  base.executer(`
    INSERT INTO livres (id, titre, etatLecture, dateFin) VALUES ('B1', 'Un', 'Lu', '2025-01-01T11:00:00.000Z'),
      ('B2', 'Deux', 'Lu', NULL), ('B3', 'Trois', 'Lu', '2025-02-01'), ('B4', 'Quatre', 'Abandonné', '2025-03-01');
    INSERT INTO lectures (id, livreId, fin, precisionFin) VALUES ('L1', 'B3', '2024-01-01', 'annee'), ('L2', 'B3', NULL, NULL)`);
  expect([rattraperLesLectures(), rattraperLesLectures()]).toEqual([1, 0]);
  expect([poserLesPrecisionsDesLectures(), poserLesPrecisionsDesLectures()]).toEqual([1, 0]);
  expect(lire('SELECT id, precisionFin FROM lectures ORDER BY id')).toEqual([
    ['L-B1', 'jour'],
    ['L1', 'annee'],
    ['L2', null],
  ]);
});

test('countries in words become countries, and what is none is told', () => {
  base.executer(`INSERT INTO editeurs (id, nom, nomNormalise, pays) VALUES
    ('M1', 'Un', 'un', 'france'), ('M2', 'Deux', 'deux', 'Ailleurs'), ('M3', 'Trois', 'trois', ' ')`);
  const bilan = convertirLesPaysDesMaisons();
  expect(bilan).toEqual({ maisons: 2, reconnus: 1, nonReconnus: [{ maison: 'Deux', texte: 'Ailleurs' }] });
  expect(lire('SELECT pays FROM editeurs ORDER BY id')).toEqual([['France'], [null], [' ']]);
  expect(lire("SELECT valeur FROM reglages WHERE cle = 'paysDesMaisons'")).toEqual([[JSON.stringify(bilan)]]);
});

test('a nationality adds its countries after those already known', () => {
  base.executer(`INSERT INTO auteurs (id, nomAffichage, nationalite, pays) VALUES
    ('A1', 'Ana', 'Russo-belge', '["Belgique"]'), ('A2', 'Bo', 'Française', 'cassé'), ('A3', 'Cy', 'Turque', '["Turquie"]')`);
  expect(ajouterLesPaysDeLaNationalite()).toBe(2);
  expect(lire('SELECT pays FROM auteurs ORDER BY id')).toEqual([
    ['["Belgique","Russie"]'],
    ['["France"]'],
    ['["Turquie"]'],
  ]);
});

test('the second person of one name stays without a key, the first keeps it', () => {
  base.executer(`INSERT INTO auteurs (id, nomAffichage, prenom, nom, nomNormalise) VALUES
    ('A1', 'Ana Sol', 'Ana', 'Sol', 'sol ana'), ('A2', 'Ana Sol', 'Ana', 'Sol', NULL), ('A3', 'Bo', '', 'Bo', NULL)`);
  expect([poserLesClesDesAuteurs(), poserLesClesDesAuteurs()]).toEqual([1, 0]);
  expect(lire('SELECT nomNormalise FROM auteurs ORDER BY id')).toEqual([['sol ana'], [null], ['bo']]);
});

test('a publisher whose name has no Latin letter gets a key of its own', () => {
  base.executer("INSERT INTO editeurs (id, nom, nomNormalise) VALUES ('M1', 'Азбука', '')");
  expect([poserLesClesDesMaisons(), poserLesClesDesMaisons()]).toEqual([1, 0]);
  expect(lire('SELECT nomNormalise FROM editeurs')).toEqual([['азбука']]);
});

test('the translator of a work moves to its edition once there is one', () => {
  base.executer(`
    INSERT INTO livres (id, titre) VALUES ('B1', 'Un'); INSERT INTO auteurs (id, nomAffichage) VALUES ('A1', 'Ana');
    INSERT INTO livre_auteur VALUES ('B1', 'A1', 'Traducteur', 1)`);
  expect(migrerLesPersonnesDesEditions()).toMatchObject({ sansEdition: 1, deplaces: 0, roles: { Traducteur: 1 } });
  base.executer("INSERT INTO editions (id, livreId) VALUES ('E1', 'B1')");
  const quand = new Date();
  const bilan = migrerLesPersonnesDesEditions(quand);
  expect(bilan).toMatchObject({ sansEdition: 0, deplaces: 1, roles: {}, quand: quand.toISOString() });
  expect(lire('SELECT * FROM edition_personne')).toEqual([['E1', 'A1', 'Traducteur', 1]]);
  expect(migrerLesPersonnesDesEditions()).toBeNull();
  expect(lireLeBilanDeLaPage12()).toEqual(bilan);
});
