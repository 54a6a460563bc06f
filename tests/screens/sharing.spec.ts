import type { Page, Route } from '@playwright/test';
import { type Appli, expect, test } from '../app';
import { bouton, ouvrirLeLivre } from '../controls';
import { COUVERTURE_VERTE, lireLePng, pixelsVerts } from '../sharing';
import { arreterLeTemps } from '../waiting';

test.use({ deviceScaleFactor: 2.625 });

const TITRE = 'Les marées basses de la presqu’île, suivies de trois lettres au gardien du phare et de sa réponse';

/** The share sheet of a book whose cover is still on its way: the answer holds the requests for it. */
async function partagerUnLivre(appli: Appli, page: Page): Promise<Route[]> {
  const demandes: Route[] = [];
  await page.route('https://covers.openlibrary.org/b/id/lente*', (route) => void demandes.push(route));
  await appli.ouvrir({
    bibliotheque: 'quelques-livres',
    retouche: `UPDATE editions SET couvertureUrl = 'https://covers.openlibrary.org/b/id/lente-L.jpg'
      WHERE livreId = (SELECT id FROM livres WHERE etatLecture = 'Lu' ORDER BY id LIMIT 1);
      UPDATE livres SET titre = '${TITRE}', recherche = 'les marees basses'
      WHERE id = (SELECT id FROM livres WHERE etatLecture = 'Lu' ORDER BY id LIMIT 1)`,
  });
  await ouvrirLeLivre(page, 'Les marées basses');
  await bouton(page, 'Partager cette fiche').click();
  await page.getByRole('tab', { name: 'Story' }).waitFor();
  return demandes;
}

test('an image asked for before its cover has come waits for it', async ({ appli, page }) => {
  await page.clock.install();
  const demandes = await partagerUnLivre(appli, page);
  await arreterLeTemps(page);
  const image = page.waitForEvent('download');
  await bouton(page, 'Enregistrer dans tes photos').dispatchEvent('click');
  await page.clock.runFor(2000);
  await expect(page.getByText('Préparation…')).toBeVisible();

  await page.route('https://covers.openlibrary.org/b/id/lente*', (route) => route.fulfill(COUVERTURE_VERTE));
  for (const demande of demandes) await demande.fulfill(COUVERTURE_VERTE).catch(() => {});
  await page.waitForFunction(() => [...document.images].every(({ complete }) => complete));
  await page.clock.resume();
  const { octets, taille } = await lireLePng(await image);
  expect(taille).toEqual([1080, 1920]);
  expect(await pixelsVerts(page, octets)).toBeGreaterThan(100_000);
});

test('a cover that never comes does not keep the image', async ({ appli, page }) => {
  await partagerUnLivre(appli, page);
  await page.getByRole('tab', { name: 'Image' }).click();
  const image = page.waitForEvent('download');
  await bouton(page, 'Enregistrer dans tes photos').click();
  expect((await lireLePng(await image)).taille).toEqual([1080, 1080]);
  await expect(page.getByText('Image enregistrée dans tes photos')).toBeVisible();
});
