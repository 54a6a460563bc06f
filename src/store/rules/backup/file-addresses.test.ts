import { expect, test } from 'vitest';
import {
  adressesAReecrire,
  contenuAvecLesFichiersPoses,
  fichiersDeLaSauvegarde,
  nomsARemettreDansLeDossier,
  planDeRecuperation,
} from './file-addresses';

const AVANT = 'file:///ancien/';
const ICI = 'file:///documents';

const CONTENU = {
  carnet: [
    { id: 'C-1', photo: `${AVANT}a.jpg`, texte: `voir ${AVANT}a.jpg ici` },
    { id: 'C-2', photo: `${AVANT}a.jpg`, son: `${AVANT}b.m4a` },
  ],
  editions: [{ id: 'E-1', couverturePhoto: `${ICI}/c.jpg`, couvertureUrl: 'https://x.fr/c.jpg', pages: 12 }],
  vide: [],
};

test('the files that a library cites, each address once', () => {
  expect(fichiersDeLaSauvegarde(CONTENU)).toEqual([
    { uri: `${AVANT}a.jpg`, nom: 'a.jpg' },
    { uri: `${AVANT}b.m4a`, nom: 'b.m4a' },
    { uri: `${ICI}/c.jpg`, nom: 'c.jpg' },
  ]);
});

test('only the files that came are cited where they now lie', () => {
  const contenu = contenuAvecLesFichiersPoses(CONTENU, ['a.jpg', 'c.jpg'], ICI);
  expect(contenu.carnet).toEqual([
    { id: 'C-1', photo: `${ICI}/a.jpg`, texte: `voir ${AVANT}a.jpg ici` },
    { id: 'C-2', photo: `${ICI}/a.jpg`, son: `${AVANT}b.m4a` },
  ]);
  expect(adressesAReecrire(CONTENU, ['a.jpg', 'c.jpg'], ICI)).toEqual([
    { table: 'carnet', colonne: 'photo', de: `${AVANT}a.jpg`, vers: `${ICI}/a.jpg` },
  ]);
});

test('a damaged content cites nothing', () => {
  expect(fichiersDeLaSauvegarde({ livres: 'x', carnet: [null] } as never)).toEqual([]);
});

test('the files of a folder that moved', () => {
  const fichiers = [
    { uri: `${AVANT}b.jpg`, nom: 'b.jpg' },
    { uri: `${AVANT}a.jpg`, nom: 'a.jpg' },
    { uri: 'file:///ailleurs/a.jpg', nom: 'a.jpg' },
    { uri: `${ICI}/c.jpg`, nom: 'c.jpg' },
    { uri: `${AVANT}..%2Fd.jpg`, nom: '../d.jpg' },
    { uri: `${AVANT}la.jpg`, nom: 'la.jpg' },
  ];
  const existe = (adresse: string) => adresse.endsWith('la.jpg');
  expect(nomsARemettreDansLeDossier(fichiers, { dossier: ICI, existe })).toEqual(['a.jpg', 'b.jpg']);
  expect(nomsARemettreDansLeDossier(fichiers, { dossier: ICI })).toEqual([]);
  expect(nomsARemettreDansLeDossier(fichiers, { dossier: '/documents', existe })).toEqual([]);
});

test('an archive brings back what it has of what is missing', () => {
  const cites = fichiersDeLaSauvegarde(CONTENU);
  expect(planDeRecuperation({ cites, presents: [`${ICI}/c.jpg`], dansLArchive: ['a.jpg', 'c.jpg', 'z.jpg'] })).toEqual({
    aPoser: ['a.jpg'],
    restent: ['b.m4a'],
  });
});
