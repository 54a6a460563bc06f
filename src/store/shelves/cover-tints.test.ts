import { beforeEach, expect, test } from 'vitest';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { remettreLaLigne } from '../database/row-writing';
import { couverturesATeinter } from './cover-tints';

beforeEach(viderLaBibliotheque);

const COUVERTURE = 'https://couvertures.test/mer.jpg';
const TEINTE = { source: COUVERTURE, ordre: ['olive'], couleur: '#5F6B4C' };

test.each<[string, object | string | null, boolean]>([
  ['without colours', null, true],
  ['done', TEINTE, false],
  ['changed since', { ...TEINTE, source: 'https://couvertures.test/autre.jpg' }, true],
  ['without its main colour, as they once were', { source: COUVERTURE, ordre: ['olive'] }, true],
  ['without any binding', { ...TEINTE, ordre: [] }, true],
  ['with colours that can’t be read', '{', true],
])('a cover %s', (_, teinte, aTeinter) => {
  const livreId = 'B1';
  remettreLaLigne('livres', { id: livreId, titre: 'La Mer' });
  remettreLaLigne('editions', {
    id: 'E1',
    livreId,
    dateAjout: '2027',
    possession: 'Possédé',
    couvertureUrl: COUVERTURE,
    teinteCouverture: typeof teinte === 'string' ? teinte : teinte && JSON.stringify(teinte),
  });
  // The edition that isn't shown has a cover too, which nobody asks for.
  remettreLaLigne('editions', { id: 'E2', livreId, possession: 'Emprunté', couvertureUrl: `${COUVERTURE}?2` });
  expect(couverturesATeinter()).toEqual(aTeinter ? [{ id: 'E1', source: COUVERTURE }] : []);
});
