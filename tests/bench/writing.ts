import type { Page } from '@playwright/test';
import { appliSur } from '../app';
import { bouton, champ, onglet } from '../controls';
import type { Outils } from './notebook';

/** The blank page, in a library of 10,000 books. */
export async function mesurerLEcriture(page: Page, { noter, jusquALImage }: Outils): Promise<void> {
  const toucher = (nom: RegExp) => jusquALImage(page, () => bouton(page, nom).last().click());
  const taper = (lettres: string) => jusquALImage(page, () => page.keyboard.type(lettres, { delay: 150 }));
  await appliSur(page).ouvrir({ bibliotheque: 'dix-mille-livres' });
  await onglet(page, 'Carnet').click();
  noter('Ouvrir le plateau des traces', await toucher(/^Garder une trace/), 100);
  await toucher(/^Changer de livre/);
  await champ(page, /^Chercher le livre/).click();
  noter('Chercher le livre d’une trace', await taper('mar'), 100);
  await toucher(/^Ajouter une entrée à/);
  await toucher(/^Note\. /);
  await champ(page, 'Ta note').fill('La pluie ne cessait pas de battre les vitres. '.repeat(100));
  noter('Écrire dans une note de 900 mots', await taper('Enfin'), 50);
  noter('Garder la note', await toucher(/^Garder$/), 300);
  await page.close();
}
