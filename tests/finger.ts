import type { Locator, Page } from '@playwright/test';
import { auRepos } from './waiting';

export interface Point {
  x: number;
  y: number;
}

export async function milieuDe(chose: Locator): Promise<Point> {
  const { x, y, width, height } = (await chose.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

/** A finger put down on the screen, which stays there until it is lifted. */
export async function poserLeDoigt(page: Page, sur: Locator | Point) {
  const ecran = await page.context().newCDPSession(page);
  let ici = 'x' in sur ? sur : await milieuDe(sur);
  await ecran.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [ici] });
  return {
    async glisserA(vers: Partial<Point>, pas = 8) {
      const [depart, arrivee] = [ici, { ...ici, ...vers }];
      for (let fait = 1; fait <= pas; fait += 1) {
        const part = fait / pas;
        ici = { x: depart.x + (arrivee.x - depart.x) * part, y: depart.y + (arrivee.y - depart.y) * part };
        await ecran.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [ici] });
      }
    },
    async lever() {
      await ecran.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    },
  };
}

export async function glisserLeDoigt(page: Page, depart: Point, arrivee: Point): Promise<void> {
  const doigt = await poserLeDoigt(page, depart);
  await doigt.glisserA(arrivee);
  await doigt.lever();
}

/** Rests before it lifts: a flick would carry a scroll as far as this machine happens to be fast. */
export async function tirerSansElan(page: Page, depart: Point, arrivee: Point): Promise<void> {
  const doigt = await poserLeDoigt(page, depart);
  await doigt.glisserA(arrivee);
  await auRepos(page);
  await doigt.lever();
}

/** What a screen reader has been given to say, oldest first. */
export function annonces(page: Page): Promise<string[]> {
  return page.evaluate(() => globalThis.__PAGELIN_TELEPHONE_DU_BANC__?.gardes?.accessibility ?? []);
}
