import type { Locator, Page } from '@playwright/test';
import { bouton } from '../controls';
import { expect, test } from '../gallery/gallery';
import { arreterLeTemps, auRepos } from '../waiting';

const PAGES = [
  'fiche',
  'ancre',
  'listes',
  'defilement',
  'menus',
  'vides',
  'sansLivre',
  'couvertures',
  'messages',
  'textes',
  'reperes',
];

/** The scroll area that holds this element. */
const scrollOf = (inside: Locator) =>
  inside.evaluate((element) => {
    let area = element.parentElement;
    while (area && area.scrollHeight <= area.clientHeight) area = area.parentElement;
    return area?.scrollTop ?? 0;
  });

async function wheel(page: Page, by: number): Promise<void> {
  await page.mouse.move(195, 500);
  await page.mouse.wheel(0, by);
  await auRepos(page);
}

for (const mode of ['clair', 'sombre'] as const) {
  test(`an accessibility check finds nothing in the pages and their pieces (${mode})`, async ({ gallery, page }) => {
    for (const name of PAGES) {
      await gallery.open(name, { mode });
      expect(await gallery.faults(), name).toEqual([]);
    }
    await gallery.open('fiche', { mode });
    await bouton(page, 'Ouvrir la fiche').click();
    expect(await gallery.faults(), 'fiche ouverte').toEqual([]);
    await gallery.open('menus', { mode });
    for (const name of ['Plus d’actions', 'À gauche', 'À droite']) {
      await bouton(page, name).click();
      await expect(page.getByRole('dialog')).toBeVisible();
      expect(await gallery.faults(), name).toEqual([]);
      await page.keyboard.press('Escape');
      await expect(page.getByRole('dialog')).toHaveCount(0);
    }
    await gallery.open('messages', { mode });
    await bouton(page, 'Supprimer l’envie').click();
    await expect(page.getByText('Envie supprimée')).toBeVisible();
    expect(await gallery.faults(), 'message').toEqual([]);
  });
}

test('no text is cut or leaves its frame on a phone set to large print', async ({ gallery, page }) => {
  for (const name of PAGES) {
    await gallery.open(name, { texts: 2 });
    const folded = /^Au bout de la jetée|^Carnet$/;
    expect(
      (await gallery.misplacedTexts()).filter((text) => !folded.test(text)),
      name,
    ).toEqual([]);
  }
  await gallery.open('menus', { texts: 2 });
  for (const name of ['Plus d’actions', 'À gauche', 'À droite']) {
    await bouton(page, name).click();
    await expect(page.getByRole('dialog')).toBeVisible();
    expect(await gallery.misplacedTexts(), name).toEqual([]);
    await page.keyboard.press('Escape');
    await expect(page.getByRole('dialog')).toHaveCount(0);
  }
});

test.describe('a record page', () => {
  test('is found again where it was left, even while its content is still coming', async ({ gallery, page }) => {
    await gallery.open('fiche');
    await bouton(page, 'Ouvrir la fiche').click();
    const title = page.getByRole('heading', { name: 'Les Vagues du dernier été' });
    await expect(page.getByText(/^Paragraphe 24/)).toBeAttached();
    await wheel(page, 900);
    await expect.poll(() => scrollOf(title)).toBe(900);
    await bouton(page, 'Fiche livre, retour à Mes livres').click();
    await bouton(page, 'Ouvrir la fiche').click();
    await expect.poll(() => scrollOf(title)).toBe(900);

    await wheel(page, -900);
    await page.keyboard.press('Escape');
    await expect(page.getByText('Fiche quittée')).toBeVisible();
    await bouton(page, 'Ouvrir la fiche').click();
    await expect(page.getByText(/^Paragraphe 24/)).toBeAttached();
    expect(await scrollOf(title)).toBe(0);
  });

  test('lets a reader scroll who does not wait for the rest', async ({ gallery, page }) => {
    await page.clock.install();
    await gallery.open('fiche');
    await bouton(page, 'Ouvrir la fiche').click();
    await expect(page.getByText(/^Paragraphe 24/)).toBeAttached();
    await wheel(page, 900);
    await page.keyboard.press('Escape');
    await arreterLeTemps(page);
    await bouton(page, 'Ouvrir la fiche').click();
    await page.mouse.move(195, 500);
    await page.mouse.wheel(0, -2000);
    const title = page.getByRole('heading', { name: 'Les Vagues du dernier été' });
    await expect.poll(() => scrollOf(title)).toBe(0);
    await page.clock.runFor(500);
    await expect(page.getByText(/^Paragraphe 24/)).toBeAttached();
    expect(await scrollOf(title)).toBe(0);
  });

  test('opens at its anchor, and scrolls to a part on demand', async ({ gallery, page }) => {
    await gallery.open('ancre');
    await expect.poll(() => scrollOf(page.getByRole('heading', { name: 'Trace' }))).toBe(700 - 74);
    await gallery.open('fiche');
    await bouton(page, 'Ouvrir la fiche').click();
    await expect(page.getByText(/^Paragraphe 24/)).toBeAttached();
    await bouton(page, 'Voir la fin').click();
    await expect.poll(() => scrollOf(page.getByText(/^Paragraphe 24/))).toBe(1000 - 74);
  });

  test('stands under the status bar, and leaves its edit by the back button', async ({ gallery, page }) => {
    await gallery.open('fiche');
    // Pages keep room for a high status bar; this phone has a low one.
    expect((await page.getByRole('main').boundingBox())!.y).toBe(-23);
    await bouton(page, 'Ouvrir la fiche').click();
    await bouton(page, 'Plus d’actions').click();
    await bouton(page.getByRole('dialog'), 'Modifier').click();
    await expect(bouton(page, 'Enregistrer')).toBeVisible();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await page.keyboard.press('Escape');
    await expect(bouton(page, 'Fiche livre, retour à Mes livres')).toBeVisible();
  });
});

test('a header makes room for the list that scrolls under it, and takes the name of the shelf', async ({
  gallery,
  page,
}) => {
  await gallery.open('defilement');
  const title = page.getByRole('heading', { name: 'Pays et territoires lus' });
  const size = () => title.evaluate((text) => getComputedStyle(text).fontSize);
  await expect(bouton(page, 'Étagère, Romans de la mer, retour à Mes étagères')).toHaveText('Mes étagèresÉtagère');
  await wheel(page, 10);
  expect(await size()).toBe('24px');
  await wheel(page, 20);
  await expect.poll(size).toBe('18px');
  await expect(page.getByText('Romans de la mer')).toBeVisible();
  await wheel(page, -20);
  expect(await size()).toBe('18px');
  await wheel(page, -10);
  await expect.poll(size).toBe('24px');
  await expect(page.getByText('Romans de la mer')).toHaveCount(0);

  await expect(page.getByText('Il en reste dessous')).toBeVisible();
  await wheel(page, 5000);
  await expect(page.getByText('Tout est vu')).toBeVisible();
});

test.describe('a list', () => {
  test.beforeEach(({ gallery }) => gallery.open('listes'));

  test('is searched, and gives the focus back to the magnifier', async ({ page }) => {
    await bouton(page, 'Chercher').click();
    const field = page.getByRole('textbox', { name: 'Chercher dans mes livres' });
    await expect(field).toBeFocused();
    await expect(bouton(page, 'Effacer la recherche')).toHaveCount(0);
    await page.keyboard.type('nuit');
    await expect(page.getByText('La Nuit des brumes')).toBeVisible();
    await expect(page.getByText('Les Vagues du dernier été')).toHaveCount(0);
    await bouton(page, 'Effacer la recherche').click();
    await expect(field).toHaveValue('');
    await bouton(page, 'Annuler la recherche').click();
    await expect(field).toHaveCount(0);
    await expect(bouton(page, 'Chercher')).toBeFocused();
  });

  test('says what its tabs do, and that a filter is set', async ({ page }) => {
    await expect(bouton(page, 'Abandonnés')).toBeVisible();
    await expect(bouton(page, 'Affiner la liste')).toHaveText('Affiner');
    await bouton(page, 'À lire, 2').click();
    const chosen = bouton(page, 'À lire, 2. Touche à nouveau pour voir tous les livres.');
    await expect(chosen).toHaveAttribute('aria-pressed', 'true');
    await expect(bouton(page, 'Affiner, un réglage posé')).toHaveText('');
    await expect(page.getByText('Les Vagues du dernier été')).toHaveCount(0);
    await bouton(page, 'Tout effacer').click();
    await expect(bouton(page, 'À lire, 2')).toBeVisible();
    await expect(bouton(page, 'Tout effacer')).toHaveCount(0);
  });
});

test.describe('menus', () => {
  test.beforeEach(({ gallery }) => gallery.open('menus'));

  test('are gone before the next window comes', async ({ gallery, page }) => {
    const seen = await gallery.watchWindows();
    await bouton(page, 'Plus d’actions').click();
    await bouton(page, 'Supprimer').dblclick();
    await expect(page.getByRole('dialog', { name: 'Supprimer « Les Vagues » ?' })).toBeVisible();
    await page.keyboard.press('Escape');
    await bouton(page, 'Plus d’actions').click();
    await bouton(page, 'Voir la photo').dblclick();
    await expect(bouton(page, 'Fermer la photo')).toBeVisible();
    await expect(page.getByText('Portrait : Wikimedia Commons')).toBeVisible();
    await bouton(page, 'Fermer la photo').click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect.poll(seen).toEqual(['', 'Menu', '', 'Supprimer « Les Vagues » ?', '', 'Menu', '', 'La photo', '']);
  });

  test('an entry that cannot be used says why, and what stands in the way', async ({ page }) => {
    await bouton(page, 'Plus d’actions').click();
    await expect(bouton(page, 'Réunir. Il n’y a qu’une maison.')).toBeDisabled();
    const removal = bouton(page, 'Retirer l’auteur. Trois livres le gardent.');
    await expect(removal).toBeDisabled();
    await removal.click({ force: true });
    await expect(page.getByText('Rien encore')).toBeVisible();
    await bouton(page, 'Trois livres le gardent. Voir ces livres').click();
    await expect(page.getByText('Voir ses livres')).toBeVisible();
  });

  test('are used by the keyboard, which goes back to where it was', async ({ page }) => {
    await bouton(page, 'Plus d’actions').focus();
    await page.keyboard.press('Enter');
    await expect(bouton(page, 'Modifier')).toBeFocused();
    await page.keyboard.press('Enter');
    await expect(page.getByText('Modifier', { exact: true })).toHaveCount(1);
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(bouton(page, 'Plus d’actions')).toBeFocused();
  });

  test('open against what was touched, and never at the edge of the screen', async ({ page }) => {
    const entries = page.getByRole('menu');
    for (const name of ['À gauche', 'À droite', 'Au milieu', 'En bas']) {
      const anchor = (await bouton(page, name).boundingBox())!;
      await bouton(page, name).click();
      await expect(entries).toBeVisible();
      await auRepos(page);
      const menu = (await entries.boundingBox())!;
      expect(menu.x, name).toBeGreaterThanOrEqual(16);
      expect(menu.x + menu.width, name).toBeLessThanOrEqual(390 - 16);
      const gap = name === 'En bas' ? anchor.y - (menu.y + menu.height) : menu.y - (anchor.y + anchor.height);
      expect(gap, name).toBeGreaterThanOrEqual(4);
      expect(gap, name).toBeLessThan(12);
      await page.mouse.click(5, 5);
      await expect(entries).toHaveCount(0);
    }
  });

  test('tick the current choice, and hold back the one that is off', async ({ page }) => {
    await bouton(page, 'À gauche').click();
    await expect(page.getByRole('menuitem', { name: 'Papier' })).toHaveAttribute('aria-current', 'true');
    await expect(page.getByRole('menuitem', { name: 'Audio' })).toBeDisabled();
    await page.getByRole('menuitem', { name: 'Numérique' }).click();
    await expect(page.getByRole('menu')).toHaveCount(0);
    await bouton(page, 'À gauche').click();
    await expect(page.getByRole('menuitem', { name: 'Numérique' })).toHaveAttribute('aria-current', 'true');
  });
});

test.describe('a message', () => {
  const log = (page: Page) => page.getByText(/^Journal/);

  test('ends once, and never after it was undone', async ({ gallery, page }) => {
    await page.clock.install();
    await gallery.open('messages');
    await arreterLeTemps(page);
    await bouton(page, 'Supprimer l’envie').click();
    await page.clock.runFor(4800);
    await bouton(page, 'Annuler').dblclick();
    // It leaves with its words.
    await expect(page.getByText('Envie supprimée')).toBeVisible();
    await page.clock.runFor(20_000);
    await expect(page.getByText('Envie supprimée')).toHaveCount(0);
    await expect(log(page)).toHaveText('Journal : annulé');

    await bouton(page, 'Supprimer l’envie').click();
    await page.clock.runFor(4800);
    await expect(log(page)).toHaveText('Journal : annulé');
    await page.clock.runFor(20_000);
    await expect(log(page)).toHaveText('Journal : annulé, fini');
    await bouton(page, 'Copier le texte').click();
    await page.clock.runFor(3300);
    await expect(log(page)).toHaveText('Journal : annulé, fini, fini');
  });

  test('waits twice as long for a reader who listens', async ({ gallery, page }) => {
    await page.clock.install();
    await gallery.open('messages', { phone: { reponses: { accessibility: { lecteur: true } } } });
    await arreterLeTemps(page);
    await bouton(page, 'Supprimer l’envie').click();
    await page.clock.runFor(9500);
    await expect(bouton(page, 'Annuler')).toBeVisible();
    await page.clock.runFor(1000);
    await expect(log(page)).toHaveText('Journal : fini');
  });

  test('in the page or in a sheet is said aloud', async ({ gallery, page }) => {
    await gallery.open('messages', { phone: { reponses: {} } });
    await bouton(page, 'Ouvrir une feuille').click();
    await expect(page.getByRole('dialog').getByText('Texte copié')).toBeVisible();
    const said = await page.evaluate(() => globalThis.__PAGELIN_TELEPHONE_DU_BANC__?.gardes?.accessibility);
    expect(said).toEqual([expect.stringMatching(/^Sauvegarde en attente\. Ta bibliothèque/), 'Texte copié']);
  });
});

test('a cover shows the photo that replaces a lost one, and opens it in full screen', async ({ gallery, page }) => {
  await gallery.open('couvertures');
  const cover = bouton(page, 'La couverture');
  await expect(cover).toHaveCount(0);
  await bouton(page, 'Photographier').click();
  await cover.click();
  await expect(page.getByRole('dialog')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await bouton(page, 'Perdre la photo').click();
  await expect(cover).toHaveCount(0);
  await bouton(page, 'Photographier').click();
  await expect(cover).toBeVisible();
  await expect(page.getByText(/^[L1À·]$/)).toHaveText(['L', 'L', '1', 'À', '·']);
});

test('a long text unfolds, and is found open at the next visit', async ({ gallery, page }) => {
  await gallery.open('textes');
  const text = page.getByText(/^Au bout de la jetée/);
  const height = async () => (await text.boundingBox())!.height;
  expect(await height()).toBe(4 * 21);
  const unfold = bouton(page, 'Lire la suite');
  await unfold.first().click();
  await expect.poll(height).toBeGreaterThan(4 * 21);
  // Only once unfolded does the other one prove to be whole already.
  await unfold.click();
  await expect(unfold).toHaveCount(0);
  await bouton(page, 'Revenir plus tard').click();
  await expect(page.getByText('Visite 2')).toBeVisible();
  await expect(bouton(page, 'Réduire')).toBeVisible();
  await text.click();
  await expect.poll(height).toBe(4 * 21);
  // The short texts beside it have nothing to unfold.
  await expect(unfold).toHaveCount(1);
});

test('the rest of a list is counted in words', async ({ gallery, page }) => {
  await gallery.open('textes');
  await expect(bouton(page, 'Afficher l’autre livre')).toBeVisible();
  await bouton(page, 'Afficher les 3 autres personnes').click();
  await expect(page.getByText('Hugo Blanc')).toBeVisible();
  await bouton(page, 'Réduire').click();
  await expect(page.getByText('Hugo Blanc')).toHaveCount(0);
});
