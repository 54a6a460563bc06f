import type { Page } from '@playwright/test';
import { appliSur } from '../app';
import { bouton } from '../controls';
import { cataloguesQuiNeConnaissentRien, cinqMilleLivres, importer } from '../importing';

/** A list of 5,000 books, from its file to the library. */
export async function mesurerLImport(page: Page, noter: (mesure: string, ms: number, auPlus: number) => void) {
  await page.addInitScript(cataloguesQuiNeConnaissentRien);
  await appliSur(page).ouvrir();
  const blocages = await page.evaluateHandle(() => {
    const blocages = [0];
    new PerformanceObserver((taches) => {
      for (const { duration } of taches.getEntries()) blocages.push(duration);
    }).observe({ type: 'longtask' });
    return blocages;
  });
  const outils = await page.context().newCDPSession(page);
  await outils.send('Performance.enable', { timeDomain: 'threadTicks' });
  /** Milliseconds that the page has worked; unlike a clock, it doesn't count what else this machine does. */
  const travail = async () => {
    const { metrics } = await outils.send('Performance.getMetrics');
    return 1000 * metrics.find(({ name }) => name === 'TaskDuration')!.value;
  };

  const ouverte = await travail();
  await importer(page, cinqMilleLivres());
  await page.getByText(/en attente/).waitFor();
  noter('Lire une liste de 5 000 livres', (await travail()) - ouverte, 2000);
  await page.getByText('5 000 nouveaux', { exact: true }).waitFor({ timeout: 120_000 });
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, 5_000_000);
  await bouton(page, 'Écarter Livre "4999" du lot').click();
  noter('La lire et la revoir, le plus long blocage', Math.max(...(await blocages.jsonValue())), 200);

  const revue = await travail();
  await bouton(page, 'Ajouter').click();
  await page.getByText(/^4.999 livres ajoutés\.$/).waitFor();
  noter('L’ajouter à la bibliothèque', (await travail()) - revue, 5000);
  await page.close();
}
