import { afterEach, expect, test } from 'vitest';
import { adresseDe, CACHE, ecrire, existe, lireLeTexte } from '../data/files';
import { sansSesDetails } from './without-details';

const refaite = (octets: Uint8Array) =>
  new TextEncoder().encode(new TextDecoder().decode(octets).replace(', rue du Temple', ''));

afterEach(() => {
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = undefined;
});

test.each([
  ['portrait.jpeg', 'jpeg'],
  ['portrait.HEIC', 'jpeg'],
  ['logo.PNG', 'png'],
  ['logo.webp', 'png'],
])('%s loses the place where it was taken, and becomes a %s', async (nom, format) => {
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = { reponses: { image: refaite } };
  const choisie = adresseDe(CACHE, nom);
  ecrire(choisie, 'une image, rue du Temple');
  const gardee = await sansSesDetails(choisie);
  expect([lireLeTexte(gardee), gardee.split('.').at(-1), existe(choisie)]).toEqual(['une image', format, false]);
});

test('a picture that the phone can’t open is kept all the same', async () => {
  const choisie = adresseDe(CACHE, 'image.jpg');
  ecrire(choisie, 'une image, rue du Temple');
  expect([await sansSesDetails(choisie), existe(choisie)]).toEqual([choisie, true]);
});
