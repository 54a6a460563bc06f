import { expect, test, vi } from 'vitest';
import * as files from './files';

const { CACHE, DOCUMENTS, adresseDe } = files;

test('a file keeps its name, whatever signs it holds', () => {
  const nom = 'L’Étranger · voix du 3 mai 100 % #1 ?.m4a';
  const adresse = adresseDe(CACHE, nom);
  files.ecrire(adresse, 'son');
  expect(adresse).toMatch(/^file:\/\/\/cache\/\S+\.m4a$/);
  expect(files.lister(CACHE)).toContainEqual({ nom, adresse, dossier: false });
  expect(files.lireLeTexte(adresse)).toBe('son');
});

test('a name too long for a phone loses its end and keeps its extension', () => {
  const adresse = adresseDe(CACHE, `${'吾輩は猫である'.repeat(14)}.pdf`);
  const nom = decodeURIComponent(adresse.slice(CACHE.length));
  expect(new TextEncoder().encode(nom).length).toBeLessThanOrEqual(255);
  expect(nom).toMatch(/^吾輩は猫である.*\.pdf$/);
});

test.each(['', '.', '..', 'SQLite/lectaro.db', 'a\\b', 'a\0b'])('%j is no file name', (nom) => {
  expect(() => adresseDe(DOCUMENTS, nom)).toThrow();
});

test.each([
  ['the database', `${DOCUMENTS}SQLite/lectaro.db`],
  ['the database in other letters', `${DOCUMENTS}sqlite/lectaro.db`],
  ['the database behind an encoded slash', `${DOCUMENTS}SQLite%2Flectaro.db`],
  ['the database by a detour', `${DOCUMENTS}./SQLite//lectaro.db`],
  ['a folder above', `${CACHE}../documents/a.jpg`],
  ['a folder above, encoded', `${CACHE}%2e%2e%2fdocuments%2fa.jpg`],
  ['another app’s file', 'file:///sdcard/photo.jpg'],
  ['a folder whose name begins alike', 'file:///documents2/a.jpg'],
  ['the documents folder itself', DOCUMENTS],
  ['a web address', 'https://example.org/documents/a.jpg'],
])('%s is out of reach', (_, adresse) => {
  expect(() => files.existe(adresse)).toThrow();
  expect(() => files.ecrire(adresse, 'x')).toThrow();
  expect(() => files.supprimer(adresse)).toThrow();
});

test('moving replaces the older file, and a missing source changes nothing', () => {
  const [de, vers] = [adresseDe(CACHE, 'prise.jpg'), adresseDe(DOCUMENTS, 'couverture.jpg')];
  files.ecrire(vers, 'ancienne');
  expect(() => files.deplacer(de, vers)).toThrow();
  expect(files.lireLeTexte(vers)).toBe('ancienne');
  files.ecrire(de, 'nouvelle');
  files.deplacer(de, vers);
  expect([files.existe(de), files.lireLeTexte(vers)]).toEqual([false, 'nouvelle']);
});

test('a folder is made with those above it and goes with its content, its neighbours staying', () => {
  const rangees = adresseDe(DOCUMENTS, 'rangees');
  files.creerLeDossier(`${rangees}/2026`);
  files.ecrire(adresseDe(`${rangees}/2026`, 'a.json'), '{}');
  files.ecrire(adresseDe(DOCUMENTS, 'rangees.json'), '{}');
  expect(files.lister(rangees)).toEqual([{ nom: '2026', adresse: `${rangees}/2026`, dossier: true }]);
  files.supprimer(rangees);
  expect(() => files.lister(rangees)).toThrow();
  expect(files.existe(adresseDe(DOCUMENTS, 'rangees.json'))).toBe(true);
  expect(() => files.ecrire(adresseDe(rangees, 'a.json'), '{}')).toThrow();
});

test('bytes come back as they were written, also in base 64 and in parts', () => {
  const adresse = adresseDe(CACHE, 'octets');
  const octets = Uint8Array.from({ length: 20_000 }, (_, i) => i % 251);
  files.ecrire(adresse, octets);
  expect(files.lireEnBase64(adresse)).toBe(Buffer.from(octets).toString('base64'));
  expect(files.lireUnePartie(adresse, 19_990, 50)).toEqual(octets.slice(19_990));
  octets.fill(0);
  expect(files.lireLesOctets(adresse)[1]).toBe(1);
});

test('a second launch finds the files of the first', async () => {
  files.ecrire(adresseDe(DOCUMENTS, 'profil.jpg'), 'moi');
  vi.resetModules();
  const ensuite = await import('./files');
  expect(ensuite.lireLeTexte(adresseDe(DOCUMENTS, 'profil.jpg'))).toBe('moi');
});
