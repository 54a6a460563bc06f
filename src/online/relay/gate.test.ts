import { beforeEach, expect, test, vi } from 'vitest';
import * as porte from './gate';
import { lireLaSession } from './session';

const { secrets } = globalThis.__PAGELIN_DISQUE__!;

beforeEach(async () => {
  secrets.clear();
  await lireLaSession();
});

test('an online feature goes on with an account, and explains itself without one', async () => {
  const [ouvrir, continuer] = [vi.fn(), vi.fn()];
  porte.avecLaSauvegardeEnLigne(continuer, 'La lecture des photos');
  const debrancher = porte.brancherLaPorte(ouvrir);
  porte.avecLaSauvegardeEnLigne(continuer, 'La lecture des photos');
  porte.avecLaSauvegardeEnLigne(continuer);
  porte.meReconnecter();
  porte.reconnecterDepuis('Au fil de tes livres');
  expect(ouvrir.mock.calls).toEqual([
    ['La lecture des photos', { ensuite: continuer }],
    ['', { ensuite: continuer }],
    ['', { direct: true }],
    ['Au fil de tes livres'],
  ]);
  expect(continuer).not.toHaveBeenCalled();

  secrets.set('pagelin.session', JSON.stringify({ jeton: 'un', adresse: 'lea@exemple.fr' }));
  await lireLaSession();
  porte.avecLaSauvegardeEnLigne(continuer, 'La lecture des photos');
  debrancher();
  porte.meReconnecter();
  expect([ouvrir.mock.calls.length, continuer.mock.calls.length]).toEqual([4, 1]);
});

test('the last screen that offers the complete version shows it', () => {
  const [premiere, seconde] = [vi.fn(), vi.fn()];
  porte.brancherLaVersion(premiere);
  const debrancher = porte.brancherLaVersion(seconde);
  porte.ouvrirLaVersionComplete();
  debrancher();
  porte.ouvrirLaVersionComplete();
  expect([premiere.mock.calls.length, seconde.mock.calls.length]).toEqual([0, 1]);
});
