import type { Page } from '@playwright/test';
import { appliSur } from '../app';
import { bouton, onglet } from '../controls';
import { milieuDe, poserLeDoigt } from '../finger';
import { auRepos } from '../waiting';

/** The longest time that the page was blocked by this, or by what it set moving. Below 50 ms a browser tells nothing. */
export async function blocage(page: Page, agir: () => Promise<unknown>): Promise<number> {
  await auRepos(page);
  const blocages = await page.evaluateHandle(() => {
    const durees = [0];
    new PerformanceObserver((taches) => {
      for (const { duration } of taches.getEntries()) durees.push(duration);
    }).observe({ type: 'longtask' });
    return durees;
  });
  await agir();
  await auRepos(page);
  return Math.max(...(await blocages.jsonValue()));
}

/** The home page of a library of 10,000 books. */
export async function mesurerLAccueil(page: Page, noter: (mesure: string, ms: number, auPlus: number) => void) {
  await appliSur(page).ouvrir({ bibliotheque: 'dix-mille-livres' });
  await onglet(page, 'Livres').click();
  noter('Revenir à l’accueil', await blocage(page, () => onglet(page, 'Accueil').click()), 100);
  noter('Ouvrir ses lectures', await blocage(page, () => bouton(page, /^Entre les pages/).click()), 100);
  await page.keyboard.press('Escape');
  await auRepos(page);

  const rubrique = bouton(page, 'Tes envies');
  await rubrique.scrollIntoViewIfNeeded();
  const depart = await milieuDe(rubrique);
  const doigt = await poserLeDoigt(page, depart);
  await bouton(page, 'Terminé').waitFor();
  const allerEtRevenir = async () => {
    for (const y of [200, depart.y, 200]) await doigt.glisserA({ x: depart.x, y });
  };
  noter('Glisser une rubrique', await blocage(page, allerEtRevenir), 50);
  noter('La poser', await blocage(page, doigt.lever), 100);
  await page.close();
}
