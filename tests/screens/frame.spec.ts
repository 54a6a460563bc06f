import type { Page } from '@playwright/test';
import { expect, test } from '../app';
import { bouton, champ, onglet } from '../controls';

const ONGLETS = [
  ['Accueil', 'Pagelin,'],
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
  await expect(bouton(page, 'Créer ma bibliothèque')).toBeVisible();
});

test('left alone, the opening ends by itself', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByTestId('ouverture')).toBeVisible();
  await expect(page.getByTestId('ouverture')).toHaveCount(0);
  await expect(bouton(page, 'Créer ma bibliothèque')).toBeVisible();
});

for (const [mode, fond] of [
  ['clair', 'rgb(255, 251, 243)'],
  ['sombre', 'rgb(36, 25, 21)'],
] as const) {
  test(`each tab shows its page, in its colours (${mode})`, async ({ page, appli }) => {
    await appli.ouvrir({ bibliotheque: 'quelques-livres', mode });
    await expect(page.getByRole('tab')).toHaveText(ONGLETS.map(([nomDeLOnglet]) => nomDeLOnglet));
    await expect(page.getByRole('tab', { selected: true })).toHaveText('Accueil');
    await expect(page.getByRole('tablist')).toHaveCSS('background-color', fond);
    for (const [nomDeLOnglet, titre] of ONGLETS) {
      await onglet(page, nomDeLOnglet).click();
      await expect(page.getByRole('tab', { selected: true })).toHaveText(nomDeLOnglet);
      await expect(page.getByRole('heading', { name: titre })).toBeVisible();
      await appli.photo(`nomDeLOnglet-${nomDeLOnglet}-${mode}`);
    }
  });
}

test('the back button closes the page on top, and the list is as it was left', async ({ page, appli }) => {
  await appli.ouvrir({ bibliotheque: 'quelques-livres' });
  await onglet(page, 'Livres').click();
  await bouton(page, 'Lu').click();
  await page.getByRole('button', { name: /Madame Bovary/ }).click();
  await expect(page.getByRole('heading', { name: 'Madame Bovary' })).toBeVisible();
  await expect(page.getByRole('tablist')).toHaveCount(0);
  await appli.photo('livre');
  await page.keyboard.press('Escape');
  await expect(page.getByRole('heading', { name: 'Mes livres' })).toBeVisible();
  await expect(page.getByRole('button', { name: /Madame Bovary/ })).toBeVisible();
  await expect(page.getByRole('button', { name: /Germinal/ })).toHaveCount(0);
});

async function chercherAuCatalogue(page: Page, titre: string): Promise<void> {
  await bouton(page, /^Ajouter (un|mon premier) livre$/).click();
  await bouton(page, /^Chercher par titre/).click();
  await champ(page).fill(titre);
}

test('a first book given up is forgotten: the next wish leaves the reader among the books', async ({ appli, page }) => {
  await appli.ouvrir();
  await chercherAuCatalogue(page, 'brumeval');
  await page.keyboard.press('Escape');
  await bouton(page, 'Passer').click();

  await chercherAuCatalogue(page, 'brumeval');
  await bouton(page, /^Le Phare de Brumeval/).click();
  await bouton(page, /^Mes envies/).click();
  await bouton(page, 'Garder').click();
  await expect(page.getByText('Envie gardée')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Mes livres' })).toBeVisible();
  await expect(page.getByRole('tab', { selected: true })).toHaveText('Livres');
});

test('the back button retraces every step of an addition, and the tab is as it was', async ({ appli, page }) => {
  await appli.ouvrir({ bibliotheque: 'quelques-livres' });
  await onglet(page, 'Livres').click();
  await bouton(page, 'Lu').click();
  await chercherAuCatalogue(page, '');
  await bouton(page, /^Saisir à la main/).click();
  await expect(champ(page, 'Titre')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('heading', { name: 'Mes livres' })).toBeVisible();
  await expect(bouton(page, /^Madame Bovary/)).toBeVisible();
  await expect(bouton(page, /^Germinal/)).toHaveCount(0);
});

test('a wish deleted comes back with a touch, and is gone once nobody asks for it', async ({ appli, page }) => {
  await appli.ouvrir({ bibliotheque: 'quelques-livres' });
  await onglet(page, 'Livres').click();
  await bouton(page, 'Chercher').click();
  await champ(page).fill('les vagues');
  const envie = bouton(page, /^Les Vagues, Virginia Woolf/);
  const supprimer = async () => {
    await envie.click();
    await bouton(page, 'Plus d’actions').click();
    await bouton(page, 'Supprimer cette envie').click();
    await expect(page.getByText('Envie supprimée')).toBeVisible();
    await expect(envie).toHaveCount(0);
  };
  await supprimer();
  await bouton(page, 'Annuler').click();
  await expect(envie).toBeVisible();
  await expect(page.getByText('Envie supprimée')).toHaveCount(0);

  await supprimer();
  await expect(page.getByText('Envie supprimée')).toHaveCount(0);
  await expect(envie).toHaveCount(0);
});
