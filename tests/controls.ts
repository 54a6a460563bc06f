import { expect, type Locator, type Page } from '@playwright/test';
import { commencePar } from './patterns';

/** The button that says exactly this. */
export function bouton(page: Page | Locator, nom: string | RegExp): Locator {
  return page.getByRole('button', { name: nom, exact: true });
}

/** The text field of exactly this name; without a name, the only one there is. */
export function champ(page: Page | Locator, nom?: string | RegExp): Locator {
  return page.getByRole('textbox', { name: nom, exact: true });
}

/** The tab whose name holds this: a tab may also say what is new in it. */
export function onglet(page: Page | Locator, nom: string | RegExp): Locator {
  return page.getByRole('tab', { name: nom });
}

/** From wherever the tab bar shows to the page of the book whose title begins so, through the library's search. */
export async function ouvrirLeLivre(page: Page, titre: string): Promise<void> {
  await onglet(page, 'Livres').click();
  await bouton(page, 'Chercher').click();
  await champ(page, 'Chercher dans mes livres').fill(titre);
  await bouton(page, commencePar(titre)).click();
  await expect(page.getByRole('heading', { name: titre })).toBeVisible();
}

/** From the page of a book whose copy is of this publisher, the link to the publisher's page. */
export async function lienDeLaMaison(page: Page, nom: string): Promise<Locator> {
  await bouton(page, new RegExp(`^${nom}.*Déplier$`)).click();
  return page.getByRole('link', { name: new RegExp(`, ${nom}$`) });
}

/** From wherever the tab bar shows to the scanner's camera. */
export async function scanner(page: Page): Promise<void> {
  await onglet(page, 'Livres').click();
  await page.getByRole('button', { name: 'Ajouter un livre' }).click();
  await page.getByRole('button', { name: /^Scanner le code-barres/ }).click();
}

/** From the list of wishes, by hand. */
export async function garderUneEnvie(
  page: Page,
  titre: string,
  auteur: string,
  { horsLigne = false } = {},
): Promise<void> {
  await bouton(page, 'Garder une envie').click();
  if (!horsLigne) await bouton(page, /^Chercher par titre/).click();
  await bouton(page, /^Saisir à la main/).click();
  await champ(page, 'Titre').fill(titre);
  await champ(page, 'Auteur').fill(auteur);
  await bouton(page, /^(Garder|Ajouter)$/).click();
}

/** The reader leaves the app and comes back: another opening. */
export async function revenirDansLApp(page: Page): Promise<void> {
  await page.evaluate(() => {
    for (const value of ['hidden', 'visible']) {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }
  });
}
