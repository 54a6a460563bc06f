import { bouton } from '../controls';
import { expect, test } from '../gallery/gallery';

const PAGES = ['lignes-de-livres', 'lignes-d-envies', 'periodes'];

for (const mode of ['clair', 'sombre'] as const) {
  test(`an accessibility check finds nothing in the rows and sheets of the library (${mode})`, async ({
    gallery,
    page,
  }) => {
    for (const nom of PAGES) {
      await gallery.open(nom, { mode });
      expect(await gallery.faults(), nom).toEqual([]);
    }
    await bouton(page, 'Choisir une période').click();
    await bouton(page, '2026').click();
    await bouton(page, 'Mars 2026').click();
    expect(await gallery.faults(), 'period sheet').toEqual([]);
  });
}

test('no text is cut or leaves its frame on a phone set to large print', async ({ gallery, page }) => {
  for (const nom of ['lignes-d-envies', 'periodes']) {
    await gallery.open(nom, { texts: 2 });
    expect(await gallery.misplacedTexts(), nom).toEqual([]);
  }
  await bouton(page, 'Choisir une période').click();
  await bouton(page, '2026').click();
  await bouton(page, 'Mars 2026').click();
  expect(await gallery.misplacedTexts(), 'period sheet').toEqual([]);
  await expect(page.getByText('Quelle période ?')).toBeInViewport({ ratio: 1 });
  await expect(bouton(page, 'Voir')).toBeInViewport({ ratio: 1 });
});

test('a period is explored freely, and chosen with "Voir" alone', async ({ gallery, page }) => {
  await gallery.open('periodes');
  const montree = (nom: string) => expect(page.getByRole('main').getByText(nom, { exact: true })).toBeVisible();
  const ouvrir = () => bouton(page, 'Choisir une période').click();
  const fermee = () => expect(page.getByRole('dialog')).toHaveCount(0);

  await ouvrir();
  await expect(bouton(page, '2025, aucune lecture')).toBeDisabled();
  await bouton(page, '2026').click();
  await bouton(page, 'Janvier 2026').click();
  // Begins in December, yet January stays unfolded.
  await expect(bouton(page, 'Semaine du 29 décembre au 4 janvier, aucun jour de lecture')).toBeDisabled();
  await bouton(page, 'Semaine du 26 janvier au 1er février, 1 jour de lecture').click();
  await expect(bouton(page, 'Tout effacer')).toHaveCount(0);
  await page.keyboard.press('Escape');
  await fermee();
  await montree('Toute ma bibliothèque');

  await ouvrir();
  await bouton(page, '2026').click();
  await bouton(page, 'Mars 2026').click();
  await bouton(page, 'Semaine du 2 au 8 mars, 2 jours de lecture').click();
  await bouton(page, 'Voir').click();
  await fermee();
  await montree('Du 2 au 8 mars 2026');

  await ouvrir();
  await expect(bouton(page, /^Semaine du 2 /)).toHaveAttribute('aria-pressed', 'true');
  await bouton(page, 'Toute l’année').click();
  await expect(bouton(page, /^Semaine du 2 /)).toHaveCount(0);
  await bouton(page, 'Tout effacer').click();
  await fermee();
  await montree('Toute ma bibliothèque');
});

test('a photo shows even where another one was lost', async ({ gallery, page }) => {
  await gallery.open('lignes-de-livres');
  const photos = page.locator('img');
  await expect(photos).toHaveCount(0);
  await bouton(page, 'Photographier').click();
  await expect(photos).toHaveCount(1);
});

test('wishes without a place can’t be shown by bookshop', async ({ gallery, page }) => {
  await gallery.open('lignes-d-envies');
  await bouton(page, 'Tes envies, 5 livres').click();
  await expect(bouton(page, 'Par librairie. Aucun lieu noté')).toBeDisabled();
  await bouton(page, 'Effacer les filtres').click();
  await expect(bouton(page, 'Dans mon ordre. Le rang que tu leur donnes')).toHaveAttribute('aria-pressed', 'true');
  await expect(bouton(page, 'Effacer les filtres')).toHaveCount(0);
});
