import { expect, test } from 'vitest';
import { VERSION_SAUVEGARDE } from '../../../store/rules/closed-lists';
import { comprendreUneSauvegarde, estUneArchive, lignesDuBilanDeLaPage12 } from './document-reader';

const DOCUMENT = { format: 'lectaro/sauvegarde', version: VERSION_SAUVEGARDE, contenu: { livres: [] } };

function lire(champs: object) {
  return comprendreUneSauvegarde(JSON.stringify({ ...DOCUMENT, ...champs }));
}

function contenuDe(champs: object) {
  const lue = lire(champs);
  if (!lue.lisible) throw new Error(lue.raison);
  return lue.contenu;
}

test.each<[string, string, string]>([
  ['an empty file', ' \n', 'Ce fichier est vide.'],
  [
    'another file',
    'Cher Luc,',
    'Ce fichier ne se lit pas : ce n’est pas un texte JSON. Tu as peut-être choisi un autre fichier.',
  ],
  ['a list', '[]', 'Ce fichier contient bien du JSON, mais pas une sauvegarde : on attend un objet.'],
  ['the file of another app', '{"format":"x"}', 'Ce fichier n’est pas une sauvegarde de Pagelin.'],
])('%s is refused', (_, texte, raison) => {
  expect(comprendreUneSauvegarde(texte)).toEqual({ lisible: false, raison });
});

test.each<[string, object, RegExp]>([
  ['a version written as a text', { version: '8' }, /^Cette sauvegarde ne dit pas/],
  [
    'a newer version',
    { version: VERSION_SAUVEGARDE + 1 },
    new RegExp(`plus récente.* .format n° ${VERSION_SAUVEGARDE + 1}, et je sais lire le n° ${VERSION_SAUVEGARDE}`),
  ],
  ['the first version', { version: 1 }, /plus ancienne \(format n° 1\)/],
  ['no content', { contenu: [] }, /^Cette sauvegarde n’a pas de contenu/],
  ['no table', { contenu: {} }, /aucune table\.$/],
  [
    'a table that is none',
    { contenu: { livres: {}, a: [] } },
    /^Cette sauvegarde est abîmée : livres ne contient pas de lignes\.$/,
  ],
  ['rows that are none', { contenu: { livres: [null], a: 3 } }, /: a, livres ne contiennent pas de lignes\.$/],
])('a backup with %s is refused', (_, champs, raison) => {
  expect(lire(champs)).toEqual({ lisible: false, raison: expect.stringMatching(raison) });
});

test('a backup tells what it holds', () => {
  const contenu = {
    livres: [{ etatLecture: 'Lu' }, { etatLecture: 'envie' }, { etatLecture: null }],
    envies: [{ id: 'W-1' }],
    carnet: [{ id: 'C-1' }],
  };
  expect(lire({ contenu, exporteLe: '2026-03-10T09:00:00.000Z', versionDesDonnees: 2 })).toEqual({
    lisible: true,
    version: VERSION_SAUVEGARDE,
    exporteLe: '2026-03-10T09:00:00.000Z',
    versionDesDonnees: 2,
    tables: [
      { nom: 'carnet', lignes: 1 },
      { nom: 'envies', lignes: 1 },
      { nom: 'livres', lignes: 3 },
    ],
    livres: 2,
    entrees: 1,
    envies: 2,
    lignes: 5,
    contenu,
  });
});

test('a backup that an editor has marked as text is read', () => {
  expect(comprendreUneSauvegarde(`\uFEFF${JSON.stringify(DOCUMENT)}`).lisible).toBe(true);
});

test('a backup of version 2 gets the tables and the persons of today', () => {
  const contenu = contenuDe({
    version: 2,
    contenu: {
      livres: [{ id: 'B-1', exemplaireId: 'E-1' }],
      editions: [{ id: 'E-1', livreId: 'B-1', traducteur: 'Luc Petit, Ana Lune', narrateur: null, pages: 12 }],
      auteurs: [
        { id: 'A-1', nom: 'Lune', prenom: 'Ana', nomNormalise: 'lune ana' },
        { id: 'A-2', nom: 'Nuit', prenom: 'Zoé' },
      ],
      livre_auteur: [
        { livreId: 'B-1', auteurId: 'A-1', role: 'Auteur', ordre: 0 },
        { livreId: 'B-1', auteurId: 'A-2', role: 'Traducteur', ordre: 1 },
      ],
    },
  });
  for (const table of ['seances', 'lectures', 'themes_carnet', 'etageres', 'etagere_livre', 'ecartes']) {
    expect(contenu[table], table).toEqual([]);
  }
  expect(contenu.editions).toEqual([{ id: 'E-1', livreId: 'B-1', pages: 12 }]);
  expect(contenu.livre_auteur).toEqual([{ livreId: 'B-1', auteurId: 'A-1', role: 'Auteur', ordre: 0 }]);
  expect(contenu.auteurs).toHaveLength(3);
  expect(contenu.auteurs?.[2]).toMatchObject({ id: 'A-sauvegarde-1', nomAffichage: 'Luc Petit', nom: 'Petit' });
  expect(contenu.edition_personne).toEqual([
    { editionId: 'E-1', auteurId: 'A-2', role: 'Traducteur', ordre: 1 },
    { editionId: 'E-1', auteurId: 'A-sauvegarde-1', role: 'Traducteur', ordre: 2 },
    { editionId: 'E-1', auteurId: 'A-1', role: 'Traducteur', ordre: 3 },
  ]);
});

test('an old backup with values of any kind is still read', () => {
  const contenu = contenuDe({
    version: 5,
    contenu: { editions: [{ traducteur: 12 }, {}], auteurs: [{ nom: 3 }], livre_auteur: [{ role: 'Traducteur' }] },
  });
  expect(contenu.editions).toEqual([{}, {}]);
});

test('shelves that were rustic one by one are rustic together', () => {
  const etageres = [{ id: 'T-1', rendu: 'rustique' }, { id: 'T-2' }];
  const contenu = contenuDe({ version: 7, contenu: { etageres, reglages: [{ cle: 'prenom', valeur: 'Ana' }] } });
  expect(contenu.etageres).toEqual([{ id: 'T-1' }, { id: 'T-2' }]);
  expect(contenu.reglages?.[1]).toEqual({
    cle: 'preferencesDesEtageres',
    valeur: expect.stringContaining('"univers":"rustique"'),
  });
  expect(contenuDe({ contenu: { etageres: [{ id: 'T-1', rendu: 'clair' }], reglages: [] } })).toEqual({
    etageres: [{ id: 'T-1' }],
    reglages: [],
  });
});

test('an archive is known by its first bytes', () => {
  expect(estUneArchive(new Uint8Array([0x50, 0x4b, 3, 4, 20]))).toBe(true);
  expect(estUneArchive(new Uint8Array([0x50, 0x4b, 3]))).toBe(false);
  expect(estUneArchive(null)).toBe(false);
});

test('the report of a migration', () => {
  expect(lignesDuBilanDeLaPage12(null)).toEqual(['Rien à migrer sur ce téléphone : la base était déjà au bon format.']);
  expect(
    lignesDuBilanDeLaPage12({
      roles: { Illustrateur: 1, Auteur: 12 },
      traducteurs: 1,
      narrateurs: 2,
      deplaces: 3,
      sansEdition: 1,
      rattaches: ['Ana Lune', 'Luc Petit'],
      lecturesDatees: 1,
      quand: '2026-03-01T10:00:00.000Z',
    }),
  ).toEqual([
    'Rôles de l’œuvre : 12 Auteur, 1 Illustrateur.',
    'Personnes créées : 1 traducteur, 2 narrateurs.',
    'Traducteurs passés de l’œuvre à l’édition : 3 (1 sans édition, gardés sur l’œuvre).',
    'Rattachés à une fiche du même nom, à vérifier : Ana Lune, Luc Petit.',
    'Lectures : 1 datée au jour, 0 sans date.',
    'Migration faite le 1er mars 2026.',
  ]);
});

test('end dates become readings only in a backup older than the readings', () => {
  const livres = [
    { id: 'B1', etatLecture: 'Lu', dateFin: '2020-05-01' },
    { id: 'B2', etatLecture: 'Abandonné', dateFin: '2020-06-01' },
  ];
  expect(contenuDe({ version: 3, contenu: { livres } }).lectures).toEqual([
    { id: 'L-B1', livreId: 'B1', fin: '2020-05-01' },
  ]);
  expect(contenuDe({ contenu: { livres, lectures: [] } }).lectures).toEqual([]);
});

test('translators that a phone never managed to move are moved, whatever the version of its backup', () => {
  const { editions, auteurs } = contenuDe({
    contenu: { livres: [{ id: 'B1' }], editions: [{ id: 'E1', livreId: 'B1', traducteur: 'Zoé Lang', narrateur: '' }] },
  });
  expect(editions).toEqual([{ id: 'E1', livreId: 'B1' }]);
  expect(auteurs).toMatchObject([{ nomAffichage: 'Zoé Lang' }]);
});
