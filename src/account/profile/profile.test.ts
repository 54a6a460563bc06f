import { expect, test } from 'vitest';
import { disquePlein } from '../../../tests/libraries/full-disk';
import { unTelephoneNeuf } from '../../../tests/phone-in-node';

test('the phone keeps the one photo that is the reader’s face, even when its disk is full', async () => {
  const app = await unTelephoneNeuf();
  const { choisirLEmbleme, garderUnePhotoDeProfil, lireLeProfil } = await import('./profile');
  const garder = (image: string) => {
    app.ecrire(`${app.CACHE}choisie.jpg`, image);
    return garderUnePhotoDeProfil(`${app.CACHE}choisie.jpg`);
  };
  garder('at the sea');
  choisirLEmbleme('lampe');
  expect([lireLeProfil(), app.documents()]).toEqual([{ embleme: 'lampe', photo: '' }, {}]);
  garder('in the snow');
  garder('at home');

  app.base.executer(disquePlein('reglages'));
  expect(() => garder('in the garden')).toThrow('disk is full');
  expect(Object.values(app.documents())).toEqual(['at home']);
  expect(app.lireLeTexte(lireLeProfil().photo)).toBe('at home');
});
