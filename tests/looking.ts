import { expect, type Locator, type Page } from '@playwright/test';
import { accessibilityFaults } from './accessibility';
import { misplacedTexts } from './gallery/gallery';
import { auRepos } from './waiting';

/** Waits for these words, takes a picture, then checks that everybody can read the page. */
export function regards(page: Page, suffixe: string) {
  return async (nom: string, mots: string | RegExp) => {
    await expect(page.getByText(mots).last()).toBeVisible();
    await auRepos(page);
    await page.screenshot({ path: `${process.env.PAGELIN_RESULTS ?? 'test-results'}/photos/${nom}-${suffixe}.png` });
    // The initial is a drawing, which its circle clips on purpose.
    const malPlaces = (await misplacedTexts(page)).filter((texte) => texte !== 'É');
    expect.soft(malPlaces, nom).toEqual([]);
    expect.soft(await accessibilityFaults(page), nom).toEqual([]);
  };
}

/** Neither cut short nor broken within a word. */
export async function entier(texte: Locator): Promise<void> {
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
