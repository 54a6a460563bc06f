import { expect, test } from 'vitest';
import { offreDuLieu } from './campaign';
import { lieuDuLivreDeLaMobilisation, MOBILISATION } from './campaign-data';

test('the place of a wish leads to an offered book until the last midnight of the campaign', () => {
  const lieu = lieuDuLivreDeLaMobilisation(MOBILISATION.livres[0]!);
  expect(offreDuLieu(lieu, new Date(2026, 11, 31, 23, 59))).toMatchObject({
    dure: true,
    offert: 'Offert par Éditions du Lierre jusqu’au 31 décembre',
  });
  expect(offreDuLieu(lieu, new Date(2027, 0, 1))?.dure).toBe(false);
  expect(offreDuLieu({ type: 'site', adresse: 'https://ailleurs.example' })).toBeNull();
});
