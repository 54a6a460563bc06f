import type { Page } from '@playwright/test';
import { appliSur } from '../app';
import { bouton } from '../controls';
import { revenir } from '../settings';
import { blocage } from './home';

/** The settings of a library of 10,000 books. */
export async function mesurerLesReglages(page: Page, noter: (mesure: string, ms: number, auPlus: number) => void) {
  const toucher = async (mesure: string, nom: string | RegExp) =>
    noter(mesure, await blocage(page, () => bouton(page, nom).click()), 100);
  await appliSur(page).ouvrir({ bibliotheque: 'dix-mille-livres' });
  await toucher('Ouvrir les réglages', /^Réglages/);
  await toucher('Ouvrir ses données', /^Tes livres à l’abri/);
  await toucher('Demander à vider', /^Vider ma bibliothèque/);
  await bouton(page, 'Annuler').click();
  await toucher('Ouvrir l’export du carnet', /^Le carnet/);
  await page.keyboard.press('Escape');
  await revenir(page);
  await bouton(page, 'L’accueil').click();
  await toucher('Retirer une rubrique', 'Retirer Tes envies de l’accueil');
  await page.close();
}
