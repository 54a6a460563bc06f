import { expect, test } from '@playwright/test';

/** What a private window, or a reader who blocks a site's data, makes a browser do. */
const REFUSALS: [string, () => void][] = [
  [
    'keeps no data',
    () => {
      IDBFactory.prototype.open = () => {
        throw new DOMException('denied', 'SecurityError');
      };
    },
  ],
  [
    'tells nothing of its other tabs',
    () => {
      LockManager.prototype.request = () => Promise.reject(new DOMException('denied', 'SecurityError'));
    },
  ],
];

for (const [what, refuse] of REFUSALS) {
  test(`a browser that ${what} shows why the library doesn't open`, async ({ page }) => {
    await page.clock.install();
    await page.addInitScript(refuse);
    await page.goto('/');
    const sentence = page.getByText('permets à ce site de garder des données');
    await expect(sentence).toBeVisible();
    // A tab that is slow to let go is told of after a while.
    await page.clock.runFor(5000);
    await expect(sentence).toBeVisible();
  });
}
