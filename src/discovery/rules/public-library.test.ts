import { expect, test } from 'vitest';
import {
  domaineDuCatalogue,
  mediathequeAGarder,
  mediathequeEnregistrable,
  siteDuCatalogue,
  valeurDeLaMediatheque,
} from './public-library';

const LIEU = { type: 'libre', nom: 'Médiathèque du Lac' };

test.each<[string, string | null]>([
  [' catalogue.lac.fr/livres?x=1 ', 'https://catalogue.lac.fr/livres?x=1'],
  ['http://Lac.fr:8080', 'http://Lac.fr:8080'],
  ['javascript:alert(1)', null],
  ['lac.f', null],
  ['lac fr.fr', null],
  ['https://', null],
  ['', null],
])('the address "%s"', (texte, site) => {
  expect(siteDuCatalogue(texte)).toBe(site);
});

test('what is missing is told, name first', () => {
  expect(mediathequeAGarder(null, '')).toEqual({ ok: false, manquants: ['nom', 'site'] });
  expect(mediathequeAGarder({ type: 'site', adresse: 'lac.fr' }, 'lac.fr')).toEqual({ ok: false, manquants: ['nom'] });
});

test('the same library is not saved twice', () => {
  const garder = mediathequeAGarder(LIEU, 'lac.fr');
  const valeur = garder.ok ? garder.valeur : '';
  expect(JSON.parse(valeur)).toEqual({ lieu: LIEU, site: 'https://lac.fr' });
  expect(mediathequeEnregistrable(LIEU, 'lac.fr', null)).toBe(true);
  expect(mediathequeEnregistrable(LIEU, 'https://lac.fr', valeur)).toBe(false);
  expect(mediathequeEnregistrable(LIEU, 'lac.fr/nouveau', valeur)).toBe(true);
  expect(valeurDeLaMediatheque(valeur)).toBe('Médiathèque du Lac');
  expect(valeurDeLaMediatheque('{"lieu":')).toBe('Aucune');
  expect(domaineDuCatalogue('https://www.Lac.fr/livres')).toBe('lac.fr');
});
