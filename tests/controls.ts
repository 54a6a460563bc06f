import type { Locator, Page } from '@playwright/test';

/** The button that says exactly this. */
export function bouton(page: Page | Locator, nom: string | RegExp): Locator {
  return page.getByRole('button', { name: nom, exact: true });
}
