import { afterEach, expect, test, vi } from 'vitest';
import * as telephone from '../../phone/online/network';
import { lireLEtatDuReseau, lireLeTypeDuReseau } from './network';

vi.mock('../../phone/online/network', { spy: true });
afterEach(() => void vi.useRealTimers());

test.each<[string, telephone.ReseauDuTelephone | null, string, string]>([
  ['on Wi-Fi', { type: 'WIFI', isConnected: true, isInternetReachable: true }, 'connecte', 'WIFI'],
  [
    'behind a hotel’s login page',
    { type: 'WIFI', isConnected: true, isInternetReachable: false },
    'sans-reseau',
    'WIFI',
  ],
  ['on a phone that doesn’t know', null, 'inconnu', 'UNKNOWN'],
])('%s', async (_, etat, attendu, type) => {
  vi.mocked(telephone.lire).mockResolvedValue(etat);
  expect([await lireLEtatDuReseau(), await lireLeTypeDuReseau()]).toEqual([attendu, type]);
});

test('a phone that takes too long to say that it is offline doesn’t hold the reader back', async () => {
  vi.useFakeTimers();
  const horsLigne = { type: 'NONE', isConnected: false };
  vi.mocked(telephone.lire).mockImplementation(
    () => new Promise((repondre) => setTimeout(() => repondre(horsLigne), 400)),
  );
  const reponses = Promise.all([lireLEtatDuReseau(), lireLeTypeDuReseau(), lireLEtatDuReseau(500)]);
  await vi.advanceTimersByTimeAsync(400);
  expect(await reponses).toEqual(['inconnu', 'UNKNOWN', 'sans-reseau']);
});
