import { expect, test, vi } from 'vitest';

test('the poster for before the first opening is made without loading the database engine', async () => {
  vi.resetModules();
  vi.doMock('../../phone/data/sqlite', () => {
    throw new Error('The database engine was loaded.');
  });
  const { afficheAvantLaPremiereOuverture } = await import('./first-poster');
  expect(afficheAvantLaPremiereOuverture().petit.toucher).toBe('pagelin://accueil');
  // What the app's other posters are made of does load it.
  await expect(import('./poster')).rejects.toThrow();
});
