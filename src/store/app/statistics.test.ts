import { beforeEach, expect, test } from 'vitest';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { base } from '../database/base';
import { cartographie, colonnesComptables, compterPar, compterParDecennie, valeursConnues } from './plain-counts';
import { cartographieDeLaVue, instantsDeLaCartographie, livresDeLaCartographie, premiereActivite } from './statistics';

beforeEach(() => {
  viderLaBibliotheque();
  base.executer(`
    INSERT INTO livres (id, titre, etatLecture, anneePublication, langueOriginale, genre, teinte) VALUES
      ('B-1', 'Un', 'Lu', 1999, 'Français / Anglais', 'Poésie', 'encre'), ('B-2', 'Deux', 'En cours', 2000, '', ' ', NULL),
      ('B-3', 'Trois', NULL, NULL, NULL, NULL, NULL), ('B-4', 'Envie', 'envie', 1990, NULL, 'Poésie', NULL);
    INSERT INTO auteurs (id, nomAffichage, pays) VALUES
      ('A-1', 'Anne', '["France","Sénégal"]'), ('A-2', 'Zoé', 'France'), ('A-3', 'Luc', '["France","Japon"]');
    INSERT INTO livre_auteur VALUES ('B-1', 'A-3', 'Illustrateur', 2), ('B-1', 'A-1', 'Auteur', 1),
      ('B-2', 'A-2', 'Auteur', 1), ('B-4', 'A-1', 'Auteur', 1);
    INSERT INTO editeurs (id, nom, nomNormalise) VALUES ('M-1', 'Lac', 'lac');
    INSERT INTO editions (id, livreId, editeurId, couvertureUrl, possession, emplacement) VALUES
      ('E-1', 'B-1', 'M-1', 'https://x.fr/1.jpg', 'Possédé', ' Salon '), ('E-2', 'B-1', 'M-1', NULL, 'Prêté', ''),
      ('E-3', 'B-2', NULL, NULL, '', NULL), ('E-4', 'B-4', 'M-1', NULL, 'envie', NULL);
  `);
});

let rang = 0;

function lire(livreId: string, fin: string | null, precision: string | null = 'jour'): void {
  rang += 1;
  base.lancer(
    'INSERT INTO lectures VALUES (?, ?, ?, ?)',
    `L-${String(rang).padStart(4, '0')}`,
    livreId,
    fin,
    precision,
  );
}

function seance(debut: string, duree: number | null, fin: string | null = debut): void {
  rang += 1;
  base.lancer("INSERT INTO seances (id, livreId, debut, fin, duree) VALUES (?, 'B-2', ?, ?, ?)", [
    `S-${rang}`,
    debut,
    fin,
    duree,
  ]);
}

function trace(livreId: string, type: string, dateCreation: string, texte = 'x'): void {
  rang += 1;
  base.lancer('INSERT INTO carnet (id, livreId, type, texte, dateCreation, editionId) VALUES (?, ?, ?, ?, ?, ?)', [
    `C-${rang}`,
    livreId,
    type,
    texte,
    dateCreation,
    'E-1',
  ]);
}

const annee = (an: number) => cartographieDeLaVue({ vue: 'annee', periode: { annee: an, mois: null } });
const mois = (an: number, rangDuMois: number) =>
  cartographieDeLaVue({ vue: 'mois', periode: { annee: an, mois: rangDuMois } });
const semaine = (an: number, rangDuMois: number, jour: number) =>
  cartographieDeLaVue({ vue: 'semaine', periode: { annee: an, mois: rangDuMois, jour } });

test('the whole library counts its books, and no wish', () => {
  lire('B-1', '2024-05-01T12:00:00.000Z', 'mois');
  lire('B-3', null, null);
  seance('2024-05-01T12:00:00.000Z', 60);
  seance('2024-05-02T12:00:00.000Z', null, null);
  trace('B-1', 'note', '2024-01-01');
  trace('B-1', 'voix', '2024-01-01');
  const vue = cartographieDeLaVue({ vue: 'tout', periode: null });
  expect(vue).toMatchObject({ livres: 3, lus: 1, secondes: 60, traces: 1, pays: 3, paysConnus: true });
  expect(vue.statuts).toEqual([
    { cle: 'En cours', libelle: 'En cours', combien: 1 },
    { cle: 'À lire', libelle: 'À lire', combien: 0 },
    { cle: 'À reprendre', libelle: 'À reprendre', combien: 0 },
    { cle: 'Abandonné', libelle: 'Mis de côté', combien: 0 },
  ]);
  expect(vue.lecturesDeLaVue).toEqual([{ livreId: 'B-1', fin: '2024-05-01T12:00:00.000Z', precisionFin: 'mois' }]);
  expect(vue.seancesDeLaVue).toHaveLength(1);
  expect(vue.livresDeLaVue.map(({ id }) => id)).toEqual(['B-1', 'B-2', 'B-3']);
  expect(vue.livresDeLaVue[0]).toMatchObject({
    id: 'B-1',
    titre: 'Un',
    lu: true,
    statut: 'Lu',
    annee: 1999,
    langues: ['Français', 'Anglais'],
    genre: 'Poésie',
    pays: ['France', 'Sénégal', 'Japon'],
    auteurs: [
      { id: 'A-1', nom: 'Anne' },
      { id: 'A-3', nom: 'Luc' },
    ],
    maisons: [{ id: 'M-1', nom: 'Lac' }],
    couverture: 'https://x.fr/1.jpg',
    teinte: 'encre',
  });
  expect(livresDeLaCartographie(new Set(['B-2', 'B-4']))).toMatchObject([{ id: 'B-2', genre: null, pays: [] }]);
});

test('a period ends where the next one begins, at midnight on this phone', () => {
  lire('B-1', '2023-12-31T23:00:00.000Z');
  lire('B-2', '2024-12-31T23:00:00.000Z');
  seance('2024-12-31T22:59:00.000Z', 60);
  expect(annee(2024)).toMatchObject({
    livres: 3,
    lecturesAchevees: 1,
    seances: 1,
    continents: 3,
    moisLePlusLu: { mois: 0, livres: 1 },
  });
  expect(annee(2025)).toMatchObject({ lecturesAchevees: 1, seances: 0, paysConnus: false, pays: 0 });
  expect(annee(2026)).toMatchObject({ lecturesAchevees: 0, moisLePlusLu: null, livreQuiALePlusLaisse: null });
});

test('a book known to be read in a year counts in no month of it, nor a month in its weeks', () => {
  lire('B-1', '2024-01-01T12:00:00.000Z', 'annee');
  lire('B-2', '2024-01-01T12:00:00.000Z', 'mois');
  lire('B-3', '2024-01-01T12:00:00.000Z', null);
  expect([annee(2024).termines, mois(2024, 0).termines, semaine(2024, 0, 1).termines]).toEqual([3, 2, 1]);
  expect(annee(2024).moisLePlusLu).toEqual({ mois: 0, livres: 2 });
  expect(mois(2024, 0).lecturesDeLaVue.map(({ precisionFin }) => precisionFin)).toEqual(['mois', null]);
  expect(instantsDeLaCartographie()).toEqual(['2024', '2024-01', '2024-01-01T12:00:00.000Z']);
});

test.each<[string, [string | null, string][], number]>([
  [
    'twice in the year',
    [
      ['2024-02-01', 'jour'],
      ['2024-03-01', 'jour'],
    ],
    1,
  ],
  [
    'once before, nobody knows when',
    [
      [null, ''],
      ['2024-03-01', 'jour'],
    ],
    1,
  ],
  [
    'for the first time',
    [
      ['2024-03-01', 'jour'],
      ['2025-03-01', 'jour'],
    ],
    0,
  ],
  [
    'twice, known by the year alone',
    [
      ['2024-01-01', 'annee'],
      ['2024-01-01', 'annee'],
    ],
    1,
  ],
])('a book read %s', (_, lectures, relectures) => {
  for (const [fin, precision] of lectures) lire('B-1', fin && `${fin}T12:00:00.000Z`, precision || null);
  expect(annee(2024)).toMatchObject({ termines: 1, relectures });
});

test('of two months, weeks or days that are as full, the latest is told', () => {
  for (const fin of ['2024-03-05', '2024-06-05', '2024-06-06']) lire('B-1', `${fin}T12:00:00.000Z`);
  expect(annee(2024).moisLePlusLu).toEqual({ mois: 5, livres: 1 });

  // September 2024 begins on a Sunday, a week of one day.
  seance('2024-09-01T10:00:00.000Z', 100);
  seance('2024-09-03T10:00:00.000Z', 50);
  seance('2024-09-06T10:00:00.000Z', 50);
  seance('2024-09-20T10:00:00.000Z', 0);
  expect(mois(2024, 8).semaineLaPlusLue).toEqual({ du: 2, au: 8, secondes: 100 });
  expect(semaine(2024, 8, 2).jourLePlusLu).toEqual({ jour: 4, secondes: 50 });
  expect(semaine(2024, 8, 16)).toMatchObject({ seances: 1, jourLePlusLu: null });
  expect(mois(2024, 9).semaineLaPlusLue).toBeNull();
});

test('the book that left the most comes with its latest quotation, and says how well its last reading is known', () => {
  lire('B-1', '2019-01-01T12:00:00.000Z', 'annee');
  for (const jour of ['01', '02']) trace('B-2', 'note', `2024-01-${jour}`);
  trace('B-1', 'citation', '2024-01-03', 'Premier');
  trace('B-1', 'citation', '2024-01-04', '  ');
  trace('B-1', 'voix', '2025-01-04');
  expect(cartographieDeLaVue({ vue: 'tout', periode: null }).livreQuiALePlusLaisse).toMatchObject({
    livre: { id: 'B-1', auteurs: ['Anne', 'Luc'], precisionFin: 'annee' },
    traces: 2,
    derniereLecture: '2019-01-01T12:00:00.000Z',
    citation: { texte: 'Premier', repere: null, supportDeLaTrace: null },
  });
  expect(semaine(2024, 0, 1).livreQuiALePlusLaisse?.traces).toBe(2);
  expect(annee(2025).livreQuiALePlusLaisse).toBeNull();
});

test('the first activity is the earliest session, reading or trace, whichever it is', () => {
  trace('B-1', 'voix', '2010');
  seance('2011', 1, null);
  expect([premiereActivite(), instantsDeLaCartographie()]).toEqual([null, []]);
  seance('2024-02', 1);
  lire('B-1', '2023-01-01T12:00:00.000Z');
  trace('B-1', 'photo', '2025');
  expect(premiereActivite()).toBe('2023-01-01T12:00:00.000Z');
});

test('books and copies are counted by value', () => {
  expect(compterPar('livres', 'genre')).toEqual(
    expect.arrayContaining([
      { valeur: 'Poésie', combien: 1 },
      { valeur: '(vide)', combien: 1 },
    ]),
  );
  expect(compterPar('editions', 'editeur')).toEqual([
    { valeur: 'Lac', combien: 2, cle: 'M-1' },
    { valeur: '(vide)', combien: 1 },
  ]);
  expect([compterPar('livres', 'titre'), colonnesComptables('toString'), valeursConnues('langueOriginale')]).toEqual([
    [],
    [],
    ['Français / Anglais'],
  ]);
  expect(compterParDecennie()).toEqual([
    { decennie: 1990, combien: 1 },
    { decennie: 2000, combien: 1 },
    { decennie: 'sans-date', combien: 1 },
  ]);
});

test('the library in figures', () => {
  trace('B-1', 'citation', '2024-05-01');
  trace('B-2', 'voix', '2024-06-01');
  trace('B-2', 'note', '2023-06-01');
  expect(cartographie(2024)).toMatchObject({
    livres: 3,
    parStatut: { 'En cours': 1, 'À lire': 0, 'À reprendre': 0, Lu: 1, Abandonné: 0 },
    exemplaires: { total: 3, Possédé: 2, Prêté: 1, Emprunté: 0 },
    rangement: expect.arrayContaining([
      { valeur: 'Salon', combien: 1 },
      { valeur: null, combien: 1 },
    ]),
    genres: expect.arrayContaining([
      { valeur: 'Poésie', combien: 1 },
      { valeur: null, combien: 2 },
    ]),
    auteurs: expect.arrayContaining([{ id: 'A-1', nom: 'Anne', combien: 1 }]),
    maisons: [{ id: 'M-1', nom: 'Lac', combien: 2 }],
    carnet: { citation: 1, note: 1, photo: 0 },
    annee: { annee: 2024, traces: 2, livre: { id: 'B-2', traces: 1 } },
  });
});
