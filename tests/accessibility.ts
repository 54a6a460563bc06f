import type { Page } from '@playwright/test';
import { auRepos } from './waiting';

/** What an accessibility check finds on the page once it has come to rest: what fades in has other colours. */
export async function accessibilityFaults(page: Page): Promise<string[]> {
  await auRepos(page);
  await page.addScriptTag({ path: require.resolve('axe-core') });
  return page.evaluate(async () => {
    const { axe } = globalThis as unknown as { axe: typeof import('axe-core') };
    // This rule reads the two texts of a row as one word, and then misses them in what the row is called.
    const { violations } = await axe.run({ rules: { 'label-content-name-mismatch': { enabled: false } } });
    return violations.map(({ id, nodes }) => `${id}: ${nodes.map((node) => node.html).join('\n')}`);
  });
}
