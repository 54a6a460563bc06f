import type { Locator } from '@playwright/test';
import { expect, test } from '../app';
import { bouton, onglet } from '../controls';
import { ouvrirLesReglages } from '../settings';

// Browsers enlarge texts only on a phone.
test.use({ isMobile: true, viewport: { width: 320, height: 640 } });

/** Neither cut short nor broken within a word. */
async function entier(texte: Locator): Promise<void> {
  const fautes = () =>
    texte.evaluate((element) => {
      const noeud = element.firstChild!;
      const coupes = [...noeud.nodeValue!.matchAll(/\S+/g)].filter(({ 0: mot, index }) => {
        const plage = document.createRange();
        plage.setStart(noeud, index);
        plage.setEnd(noeud, index + mot.length);
        const morceaux = plage.getClientRects();
        return morceaux.length > 1 || morceaux[0]!.right > element.getBoundingClientRect().right + 1;
      });
      return coupes.map(([mot]) => mot);
    });
  await expect.poll(fautes).toEqual([]);
}

for (const textes of [1, 2]) {
  test(`titles stay whole (texts of size ${textes})`, async ({ page, appli }) => {
    await appli.ouvrir({ bibliotheque: 'quelques-livres', textes });
    for (const texte of ['Germinal', 'Tes envies', 'Cartographie', 'Pagelin te propose une lecture']) {
      await entier(page.getByText(texte, { exact: true }));
    }
    await ouvrirLesReglages(page, /Ouvre la version découverte$/);
    await entier(page.getByRole('heading', { level: 1, name: 'Version découverte' }));
  });
}

test('in large print, a finger reaches the button of the empty shelves', async ({ page, appli }) => {
  await appli.ouvrir({ textes: 2 });
  await bouton(page, 'Passer').click();
  await onglet(page, 'Étagère').click();
  await page.getByRole('heading', { name: 'Pas encore d’étagère' }).hover();
  await page.mouse.wheel(0, 2000);
  await expect(bouton(page, 'Construire ma première étagère')).toBeInViewport({ ratio: 1 });
});
