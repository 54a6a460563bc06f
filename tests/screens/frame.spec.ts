import { expect, test } from '../app';

const ONGLETS = [
  ['Accueil', 'Accueil'],
  ['Livres', 'Mes livres'],
  ['Étagère', 'Mes étagères'],
  ['Carnet', 'Mon carnet'],
] as const;

test('the opening writes the name of the app, and a tap sends it away', async ({ page, appli }) => {
  await page.goto('/');
  const ouverture = page.getByTestId('ouverture');
  await expect(ouverture.getByText('Ce que les livres nous laissent')).toBeVisible();
  await appli.photo('ouverture');
  await ouverture.click();
  await expect(ouverture).toHaveCount(0);
  await expect(page.getByRole('heading', { name: 'Ta bibliothèque attend son premier livre' })).toBeVisible();
});

test('left alone, the opening ends by itself', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByTestId('ouverture')).toBeVisible();
  await expect(page.getByTestId('ouverture')).toHaveCount(0);
  await expect(page.getByRole('heading', { name: 'Ta bibliothèque attend son premier livre' })).toBeVisible();
});

for (const [mode, fond] of [
  ['clair', 'rgb(255, 251, 243)'],
  ['sombre', 'rgb(36, 25, 21)'],
] as const) {
  test(`each tab shows its page, in its colours (${mode})`, async ({ page, appli }) => {
    await appli.ouvrir({ bibliotheque: 'quelques-livres', mode });
    await expect(page.getByRole('tab')).toHaveText(ONGLETS.map(([onglet]) => onglet));
    await expect(page.getByRole('tab', { selected: true })).toHaveText('Accueil');
    await expect(page.getByRole('tablist')).toHaveCSS('background-color', fond);
    for (const [onglet, titre] of ONGLETS) {
      await page.getByRole('tab', { name: onglet }).click();
      await expect(page.getByRole('tab', { selected: true })).toHaveText(onglet);
      await expect(page.getByRole('heading', { name: titre })).toBeVisible();
      await appli.photo(`onglet-${onglet}-${mode}`);
    }
  });
}

test('the back button closes the page on top, and the list is as it was left', async ({ page, appli }) => {
  await appli.ouvrir({ bibliotheque: 'quelques-livres' });
  await page.getByRole('tab', { name: 'Livres' }).click();
  await page.getByRole('button', { name: 'Filtrer : Lu' }).click();
  await page.getByRole('button', { name: /Madame Bovary/ }).click();
  await expect(page.getByRole('heading', { name: 'Madame Bovary' })).toBeVisible();
  await expect(page.getByRole('tablist')).toHaveCount(0);
  await appli.photo('livre');
  await page.keyboard.press('Escape');
  await expect(page.getByRole('heading', { name: 'Mes livres' })).toBeVisible();
  await expect(page.getByRole('button', { name: /Madame Bovary/ })).toBeVisible();
  await expect(page.getByRole('button', { name: /Germinal/ })).toHaveCount(0);
});
