import { test as base, expect } from '@playwright/test';

/** No request leaves the machine, and an error in the console fails the test. */
export const testEnVaseClos = base.extend({
  context: async ({ context }, use) => {
    // The routes that stand-ins lay later come first; what none of them takes has no network.
    await context.route(/^https?:\/\/(?!localhost)/, (route) => route.abort('internetdisconnected'));
    await use(context);
  },
  page: async ({ page }, use) => {
    const fautes: string[] = [];
    page.on('pageerror', (erreur) => fautes.push(erreur.message));
    page.on('console', (message) => {
      // What the browser says of a request that failed is no fault of the app: it has to live with it.
      if (message.type() === 'error' && !message.text().startsWith('Failed to load resource'))
        fautes.push(message.text());
    });
    await use(page);
    expect(fautes).toEqual([]);
  },
});
