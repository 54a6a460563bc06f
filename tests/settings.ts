import { expect, type Locator, type Page } from '@playwright/test';
import { bouton } from './controls';

/** Waits for the page of this title. */
export async function surLaPage(page: Page, titre: string): Promise<void> {
  await expect(page.getByRole('heading', { level: 1, name: titre, exact: true })).toBeVisible();
}

export function interrupteur(page: Page, nom: string | RegExp): Locator {
  return page.getByRole('switch', { name: nom });
}

/** From the home page, then through these rows. */
export async function ouvrirLesReglages(page: Page, ...rangees: (string | RegExp)[]): Promise<void> {
  // A click that waits for a sheet to leave tries to scroll, and the home page then puts another header in place of this one.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await bouton(page, /^Réglages/).click();
  await surLaPage(page, 'Réglages');
  for (const rangee of rangees) await bouton(page, rangee).click();
}

export const ouvrirTesDonnees = (page: Page) => ouvrirLesReglages(page, /^Tes livres à l’abri/);

/** The arrow of the page's header. */
export const revenir = (page: Page) => bouton(page, /^Retour à /).click();

export const ouvrirLAtelier = (page: Page) => ouvrirLesReglages(page, /^À propos de Pagelin/, 'L’atelier');
