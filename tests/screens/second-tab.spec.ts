import { expect, test } from '@playwright/test';

test('a second tab says that Pagelin is already open, and opens it once the first has closed', async ({
  context,
  page,
}) => {
  const sentence = 'Pagelin est déjà ouvert dans un autre onglet. Ferme-le pour continuer ici.';
  await page.goto('/');
  await expect(page.locator('#root > *')).not.toHaveCount(0);
  const second = await context.newPage();
  await second.goto('/');
  await expect(second.getByText(sentence)).toBeVisible();
  await expect(second.locator('#root > *')).toHaveCount(0);
  await page.close();
  await expect(second.getByText(sentence)).toBeHidden();
  await expect(second.locator('#root > *')).not.toHaveCount(0);
});
