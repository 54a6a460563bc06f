import { expect, type Page } from '@playwright/test';
import { bouton, champ } from './controls';
import type { RelaisDuBanc } from './relay';

export const LEA = 'lea@exemple.fr';

/** From a page that asks for an address to whatever follows a good code. */
export async function seConnecter(page: Page, relais: RelaisDuBanc, adresse = LEA): Promise<void> {
  // The relay sends one code a minute to an address.
  const { maintenant } = relais;
  relais.maintenant = () => maintenant() + 61_000;
  await champ(page, 'Adresse e-mail').fill(adresse);
  await bouton(page, 'Recevoir le code').click();
  await expect(champ(page, 'Code reçu')).toBeVisible();
  await champ(page, 'Code reçu').fill(relais.codeDe(adresse));
}

/** The whole first launch of Léa, who wants an account and half an hour of reading a day. */
export async function creerSonCompte(page: Page, relais: RelaisDuBanc): Promise<void> {
  await bouton(page, 'Créer ma bibliothèque').click();
  await seConnecter(page, relais);
  await bouton(page, 'Continuer').click();
  await bouton(page, 'Passer').click();
  await champ(page, 'Prénom ou surnom').fill('Léa');
  await bouton(page, 'Continuer').click();
  await bouton(page, 'Passer').click();
  await bouton(page, '30 minutes').click();
  await bouton(page, 'Continuer').click();
}

/** Touches the button, and answers the phone's picker with this file. */
export async function choisirLeFichier(page: Page, nomDuBouton: string | RegExp, name: string, buffer: Buffer) {
  const choix = page.waitForEvent('filechooser');
  await bouton(page, nomDuBouton).click();
  await (await choix).setFiles({ name, mimeType: 'application/octet-stream', buffer });
}
