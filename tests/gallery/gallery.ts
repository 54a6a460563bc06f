import { test as base, expect, type Page } from '@playwright/test';
import type { Banc } from '../../src/phone/bench';

const ADDRESS = `http://localhost:${Number(process.env.PAGELIN_PORT ?? 8090) + 1}/`;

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
}

function galleryOn(page: Page): Gallery {
  return {
    async open(name, { mode = 'clair', texts = 1, phone = {} } = {}) {
      await page.addInitScript(
        ([mode, texts, phone]) => {
          globalThis.__PAGELIN_MODE_DU_BANC__ = mode;
          globalThis.__PAGELIN_TAILLE_DES_TEXTES__ = texts;
          globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = phone;
        },
        [mode, texts, phone] as const,
      );
      await page.goto(`${ADDRESS}#${name}`);
      await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
    },
    async faults() {
      await page.addScriptTag({ path: require.resolve('axe-core') });
      return page.evaluate(async () => {
        const { axe } = globalThis as unknown as { axe: typeof import('axe-core') };
        const { violations } = await axe.run();
        return violations.map(({ id, nodes }) => `${id}: ${nodes.map((node) => node.html).join('\n')}`);
      });
    },
  };
}

/** Any error in the console fails the test. */
export const test = base.extend<{ gallery: Gallery }>({
  // Browsers enlarge texts only on a phone.
  isMobile: true,
  page: async ({ page }, use) => {
    const errors: string[] = [];
    page.on('pageerror', (error) => errors.push(error.message));
    page.on('console', (message) => {
      if (message.type() === 'error') errors.push(message.text());
    });
    await use(page);
    expect(errors).toEqual([]);
  },
  gallery: async ({ page }, use) => {
    await use(galleryOn(page));
  },
});

export { expect };
