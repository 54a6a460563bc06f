import { expect, test } from 'vitest';
import { unLivre } from '../../../tests/sample-books';
import { adresseDe, CACHE, creerLeDossier, ecrire, lister } from '../../phone/data/files';
import { base } from '../database/base';
import { viderLeCache } from './cache';

test('of the cache, only what a row names outlives a launch', () => {
  creerLeDossier(`${CACHE}partages/`);
  for (const nom of ['citee.jpg', 'oubliee.jpg']) ecrire(adresseDe(CACHE, nom), 'photo');
  ecrire(adresseDe(`${CACHE}partages/`, 'carte.png'), 'image');
  base.lancer('UPDATE editions SET couverturePhoto = ? WHERE livreId = ?', adresseDe(CACHE, 'citee.jpg'), unLivre());
  viderLeCache();
  expect(lister(CACHE).map(({ nom }) => nom)).toEqual(['citee.jpg']);
});
