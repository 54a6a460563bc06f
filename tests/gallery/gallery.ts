import { expect, type Page } from '@playwright/test';
import type { Banc } from '../../src/phone/bench';
import { accessibilityFaults } from '../accessibility';
import { MOMENT, poserLeMoment, prendreSonTemps } from '../moment';
import { testEnVaseClos } from '../sealed';
import { auRepos } from '../waiting';

export const GALLERY_ADDRESS = `http://localhost:${Number(process.env.PAGELIN_PORT ?? 8090) + 1}/`;

interface Options {
  mode?: 'clair' | 'sombre';
  /** How many times larger the reader wants every text. */
  texts?: number;
  phone?: Banc;
}

export interface Gallery {
  /** Shows one page of the gallery, by its name in `pages.ts`. */
  open(name: string, options?: Options): Promise<void>;
  /** What an accessibility check finds on the page as it stands. */
  faults(): Promise<string[]>;
  /** The texts that are cut, or that stick out of what holds them. */
  misplacedTexts(): Promise<string[]>;
  /** Notes from now on which windows stand on screen, together and in turn; the answer tells them. */
  watchWindows(): Promise<() => Promise<string[]>>;
}

export async function misplacedTexts(page: Page): Promise<string[]> {
  await auRepos(page);
  return page.evaluate(() =>
    [...document.querySelectorAll<HTMLElement>('div[dir=auto]')]
      .filter((text) => {
        const frame = text.parentElement!.getBoundingClientRect();
        const { top, right, bottom, left } = text.getBoundingClientRect();
        const halfALine = Number.parseFloat(getComputedStyle(text).fontSize) / 2;
        const isCut = text.scrollWidth > text.clientWidth + 1 || text.scrollHeight > text.clientHeight + halfALine;
        const sticksOut =
          top < frame.top - 1 || bottom > frame.bottom + 1 || left < frame.left - 1 || right > frame.right + 1;
        const shows = text.offsetParent && !text.closest('[inert]') && getComputedStyle(text).opacity !== '0';
        return shows && (isCut || sticksOut);
      })
      .map((text) => text.textContent ?? ''),
  );
}

function galleryOn(page: Page): Gallery {
  return {
    async open(name, { mode = 'clair', texts = 1, phone = {} } = {}) {
      await page.addInitScript(poserLeMoment, MOMENT);
      await page.addInitScript(prendreSonTemps);
      await page.addInitScript(
        ([mode, texts, phone]) => {
          globalThis.__PAGELIN_MODE_DU_BANC__ = mode;
          globalThis.__PAGELIN_TAILLE_DES_TEXTES__ = texts;
          globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = phone;
        },
        [mode, texts, phone] as const,
      );
      await page.goto(`${GALLERY_ADDRESS}#${name}`);
      await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
    },
    misplacedTexts: () => misplacedTexts(page),
    async watchWindows() {
      const seen = await page.evaluateHandle(() => {
        const seen: string[] = [];
        const look = () => {
          const open = [...document.querySelectorAll('[aria-modal]')].map((one) => one.getAttribute('aria-label'));
          const now = open.join(' + ');
          if (seen.at(-1) !== now) seen.push(now);
          requestAnimationFrame(look);
        };
        look();
        return seen;
      });
      return () => seen.jsonValue();
    },
    faults: () => accessibilityFaults(page),
  };
}

export const test = testEnVaseClos.extend<{ gallery: Gallery }>({
  // Browsers enlarge texts only on a phone.
  isMobile: true,
  gallery: async ({ page }, use) => {
    await use(galleryOn(page));
  },
});

export { expect };
