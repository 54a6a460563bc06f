import { beforeEach, expect, test } from 'vitest';
import { adresseDe, CACHE, creerLeDossier, DOCUMENTS, ecrire, existe, lireLeTexte } from '../../phone/data/files';
import {
  adresseAAfficher,
  adresseDUnePhotoGardee,
  couvertureChoisie,
  garderLaPhoto,
  jeterLaPhotoDuCache,
  jeterLesPhotos,
  nomDePhoto,
  nomDePhotoDeCarnet,
  nomDImageNeuf,
} from './photos-and-sounds';

const prise = adresseDe(CACHE, 'prise.jpg');

beforeEach(() => ecrire(prise, 'neuve'));

test('names never come twice, and hold nothing a disk would refuse', () => {
  expect(nomDePhotoDeCarnet()).not.toBe(nomDePhotoDeCarnet());
  expect(nomDImageNeuf('auteur', 'A-1/é')).toMatch(/^auteur-A-1---[a-z0-9]+-[a-z0-9]+\.jpg$/);
  expect(['B-kx1-2', '978 2 07', null].map(nomDePhoto)).toEqual([
    'couverture-B-kx1-2.jpg',
    'couverture-978-2-07.jpg',
    'couverture-sans-numero.jpg',
  ]);
});

test('a new cover leaves the former one until the reader has agreed', () => {
  const avant = garderLaPhoto(prise, 'E-1');
  ecrire(prise, 'autre');
  const apres = garderLaPhoto(prise, 'E-1');
  expect(apres).not.toBe(avant);
  expect([lireLeTexte(avant), lireLeTexte(apres), existe(prise)]).toEqual(['neuve', 'autre', false]);
});

test('a file kept under a given name takes the place of the one that had it', () => {
  ecrire(adresseDe(DOCUMENTS, 'profil-1.jpg'), 'ancienne');
  expect(garderLaPhoto(` ${prise} `, null, 'profil-1.jpg')).toBe(adresseDe(DOCUMENTS, 'profil-1.jpg'));
  expect(lireLeTexte(adresseDUnePhotoGardee('profil-1.jpg'))).toBe('neuve');
  expect(garderLaPhoto(prise, null, 'profil-1.jpg')).toBe('');
  expect(lireLeTexte(adresseDUnePhotoGardee('profil-1.jpg'))).toBe('neuve');
  expect([adresseDUnePhotoGardee('absente.jpg'), adresseDUnePhotoGardee('../x'), adresseDUnePhotoGardee('')]).toEqual([
    '',
    '',
    '',
  ]);
});

test('only photos and sounds can be thrown away, whatever a row names', () => {
  const photo = adresseDe(DOCUMENTS, 'couverture-1.jpg');
  ecrire(photo, 'x');
  creerLeDossier(`${DOCUMENTS}ailleurs`);
  const ailleurs = `${DOCUMENTS}ailleurs/a.jpg`;
  ecrire(ailleurs, 'x');
  expect(jeterLaPhotoDuCache(photo)).toBe(false);
  expect(
    jeterLesPhotos([
      'https://exemple.fr/c.jpg',
      '',
      null,
      `${DOCUMENTS}SQLite/lectaro.db`,
      `${CACHE}../documents/couverture-1.jpg`,
      ailleurs,
      `${DOCUMENTS}ailleurs%2Fa.jpg`,
      DOCUMENTS,
    ]),
  ).toBe(0);
  expect([existe(photo), existe(ailleurs)]).toEqual([true, true]);
  expect(jeterLesPhotos([photo, photo, prise])).toBe(2);
  ecrire(prise, 'x');
  expect([jeterLaPhotoDuCache(prise), jeterLaPhotoDuCache(prise)]).toEqual([true, false]);
});

test('the photo of the copy is shown before the picture of a catalogue', () => {
  expect(couvertureChoisie({ couverturePhoto: ' ', couvertureUrl: ' https://x.fr/c ' })).toBe('https://x.fr/c');
  expect(couvertureChoisie({ couverturePhoto: 'file:///a.jpg', couvertureUrl: 'https://x.fr/c' })).toBe(
    'file:///a.jpg',
  );
  expect(couvertureChoisie(null)).toBe('');
  expect(adresseAAfficher(' https://x.fr/c ')).toBe('https://x.fr/c?default=false');
  expect(adresseAAfficher('https://x.fr/c?a=1')).toBe('https://x.fr/c?a=1');
  expect(adresseAAfficher('file:///a.jpg')).toBe('file:///a.jpg');
});
