import { expect, type Page } from '@playwright/test';

/** Waits until nothing moves any more, spinners aside. It counts frames, of which a slow machine draws fewer. */
export function auRepos(page: Page): Promise<void> {
  return page.evaluate(async () => {
    const [IMAGES_CALMES, IMAGES_D_UN_MOUVEMENT_SANS_FIN] = [6, 60];
    const imagesDe = new Map<unknown, number>();
    const bougent = new Set<unknown>();
    const veille = new MutationObserver((changements) => {
      for (const { target } of changements) bougent.add(target);
    });
    veille.observe(document.body, { subtree: true, attributes: true, childList: true, characterData: true });
    const defile = ({ target }: Event) => bougent.add(target);
    document.addEventListener('scroll', defile, true);
    for (let calmes = 0, images = 0; calmes < IMAGES_CALMES; images += 1) {
      await new Promise(requestAnimationFrame);
      for (const un of bougent) imagesDe.set(un, (imagesDe.get(un) ?? 0) + 1);
      const finira = [...bougent].some((un) => imagesDe.get(un)! < IMAGES_D_UN_MOUVEMENT_SANS_FIN);
      calmes = finira && images < 3 * IMAGES_D_UN_MOUVEMENT_SANS_FIN ? 0 : calmes + 1;
      bougent.clear();
    }
    veille.disconnect();
    document.removeEventListener('scroll', defile, true);
  });
}

/**
 * From here on the page's time passes only by `page.clock.runFor`, until `page.clock.resume`.
 * `page.clock.install()` must have been called before the page opened.
 */
export async function arreterLeTemps(page: Page): Promise<void> {
  // The clock stops only at an instant still to come, which a busy machine may miss.
  let avance = 50;
  await expect(async () => {
    avance *= 2;
    const maintenant = await page.evaluate(() =>
      ((globalThis as { vraieHorloge?: typeof Date }).vraieHorloge ?? Date).now(),
    );
    await page.clock.pauseAt(maintenant + avance);
  }).toPass({ intervals: [0] });
}

/** Lets the page's time pass, then the browser finish what it was handed meanwhile: a reading waits its turn. */
export async function laisserPasser(page: Page, ms: number): Promise<void> {
  await page.clock.runFor(ms);
  await page.evaluate(
    () =>
      new Promise((fini) => {
        const ouverture = indexedDB.open('pagelin');
        ouverture.onsuccess = () => {
          ouverture.result.transaction('bases').objectStore('bases').count().onsuccess = fini;
        };
      }),
  );
}
