import { bouton } from '../controls';
import { expect, test } from '../gallery/gallery';

test('the account group offers both ways in to a reader without a session', async ({ gallery, page }) => {
  await gallery.open('inedits', { texts: 2 });
  expect(await gallery.faults()).toEqual([]);
  expect(await gallery.misplacedTexts()).toEqual([]);
  await expect(page.getByText(/^Avec ton e-mail, sans mot de passe\./)).toBeVisible();
  await bouton(page, 'Créer mon compte').click();
  await expect(page.getByRole('status')).toHaveText('Créer');
  await bouton(page, 'J’ai déjà un compte').click();
  await expect(page.getByRole('status')).toHaveText('Déjà un');
});

test('the longest trace stays above the footer of its card', async ({ gallery, page }) => {
  await gallery.open('inedits');
  const trace = page.getByText(/^On ne quitte jamais.*…$/);
  const pied = page.getByText('Ce que les livres nous laissent').last();
  await expect
    .poll(async () => {
      const { y, height } = (await trace.boundingBox())!;
      return (await pied.boundingBox())!.y - (y + height);
    })
    .toBeGreaterThan(0);
});
