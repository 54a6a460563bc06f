import type { Page } from '@playwright/test';
import { accessibilityFaults } from '../accessibility';
import { expect, test } from '../app';
import { bouton, champ, ouvrirLeLivre } from '../controls';
import { aucunFichierPerdu, garderUneTrace, PAGE_LUE, repondre, uneImageDansLeCache } from '../writing';

/** A point on the first letters of a word of the drawn page. */
async function sur(page: Page, mot: string): Promise<[x: number, y: number]> {
  const dessine = page.getByText(mot, { exact: true }).and(page.locator(':not([aria-hidden] *)'));
  const { x, y, height } = (await dessine.first().boundingBox())!;
  return [x + 5, y + height / 2];
}

test('a passage is chosen on a photographed page, by a tap, a long press and a handle', async ({ page, appli }) => {
  const scanner = async () => repondre(page, { 'document-scanner': [await uneImageDansLeCache(page, 'page')] });
  await appli.ouvrir({
    bibliotheque: 'quelques-livres',
    telephone: { reponses: { 'document-scanner': [], 'text-recognition': { blocks: [] } } },
  });
  await ouvrirLeLivre(page, 'Une vie');
  await garderUneTrace(page, 'Citation');
  await scanner();
  await bouton(page, 'Recopier depuis une photo').click();
  await expect(page.getByText('Rien n’a pu être lu sur cette photo.')).toBeVisible();
  await bouton(page, 'Écrire à la main').click();
  await expect(champ(page, 'Le passage')).toBeFocused();

  await scanner();
  await repondre(page, { 'text-recognition': PAGE_LUE });
  await bouton(page, 'Recopier depuis une photo').click();
  await expect(bouton(page, 'Prendre ce passage')).toBeDisabled();
  await page.touchscreen.tap(...(await sur(page, 'malles,')));
  await expect(page.getByText('« Jeanne, ayant fini ses malles, s’approcha de la fenêtre. »')).toBeVisible();
  await expect(page.getByText('Repère lu en bas de page : p. 12')).toBeVisible();
  expect(await accessibilityFaults(page)).toEqual([]);
  await bouton(page, 'Prendre ce passage').click();
  await expect(page.getByText('Recopié depuis la photo. Corrige ce qu’il faut.')).toBeVisible();
  await expect(champ(page, 'Repère')).toHaveValue('p. 12');

  await bouton(page, 'Un autre passage de cette page').click();
  await page.keyboard.press('Escape');
  await bouton(page, 'Un autre passage de cette page').click();
  await page.mouse.move(...(await sur(page, 'Sous')));
  await page.mouse.down();
  await expect(page.getByText('« Sous »')).toBeVisible();
  await page.mouse.move(...(await sur(page, 'mer')), { steps: 3 });
  await page.mouse.up();
  await expect(bouton(page, 'En vers')).toHaveAttribute('aria-pressed', 'true');
  // The first handle, taken past the other end.
  await page.mouse.move(...(await sur(page, 'Sous')));
  await page.mouse.down();
  await page.mouse.move(...(await sur(page, 'attend.')), { steps: 3 });
  await page.mouse.move((await sur(page, 'attend.'))[0] + 20, (await sur(page, 'attend.'))[1]);
  await page.mouse.up();
  await bouton(page, 'Prendre ce passage').click();
  await expect(champ(page, 'Le passage')).toHaveValue(
    'Jeanne, ayant fini ses malles, s’approcha de la fenêtre.\nmer se tait\net tout attend.',
  );
  await aucunFichierPerdu(page, 0);
});

test('a finger held at the edge of long pages selects on as they scroll', async ({ page, appli }) => {
  await appli.ouvrir({
    bibliotheque: 'quelques-livres',
    telephone: { reponses: { 'document-scanner': [], 'text-recognition': PAGE_LUE } },
  });
  await ouvrirLeLivre(page, 'Une vie');
  await garderUneTrace(page, 'Note');
  const pages = await Promise.all([...'abcde'].map((nom) => uneImageDansLeCache(page, nom)));
  await repondre(page, { 'document-scanner': pages });
  await bouton(page, 'Recopier depuis une photo').click();

  const ecran = await page.context().newCDPSession(page);
  const [x, y] = await sur(page, 'Jeanne,');
  await ecran.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }] });
  await expect(page.getByText('« Jeanne, »')).toBeVisible();
  await ecran.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ x: 360, y: 780 }] });
  await expect(page.getByText(/^«\s(Jeanne,.*?attend\.\s){5}»$/)).toBeVisible();
  await ecran.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await expect(bouton(page, 'En prose')).toHaveAttribute('aria-pressed', 'true');
});
