import type { Page } from '@playwright/test';
import { appliSur } from '../app';
import { bouton } from '../controls';
import { DES_ANNEES_DE_LECTURE } from '../libraries/years-of-reading';

type Noter = (mesure: string, ms: number, auPlus: number) => void;

/** Milliseconds from the touch until the summary stands. */
async function ouvrir(page: Page): Promise<number> {
  return bouton(page, 'Cartographie').evaluate(async (entree: HTMLElement) => {
    const debut = performance.now();
    entree.click();
    while (!document.querySelector('[aria-label^="Lus, "]')) await new Promise(requestAnimationFrame);
    return performance.now() - debut;
  });
}

/** From the first page to the last. The longest time that the screen was blocked. */
function feuilleter(page: Page): Promise<number> {
  return bouton(page, 'Page suivante').evaluate(async (fleche: HTMLElement) => {
    const attendre = (ms: number) => new Promise((fini) => setTimeout(fini, ms));
    await attendre(1500);
    const blocages = [0];
    const veille = new PerformanceObserver((taches) =>
      blocages.push(...taches.getEntries().map(({ duration }) => duration)),
    );
    veille.observe({ type: 'longtask' });
    for (let tournees = 0; tournees < 11; tournees += 1) {
      fleche.click();
      await attendre(500);
    }
    veille.disconnect();
    return Math.max(...blocages);
  });
}

export async function mesurerLaCartographie(page: Page, noter: Noter): Promise<void> {
  await appliSur(page).ouvrir({ bibliotheque: 'dix-mille-livres', retouche: DES_ANNEES_DE_LECTURE });
  const ouvertures: number[] = [];
  const blocages: number[] = [];
  for (let essai = 0; essai < 3; essai += 1) {
    ouvertures.push(await ouvrir(page));
    blocages.push(await feuilleter(page));
    await bouton(page, /^Retour/).click();
  }
  noter('Ouvrir la cartographie', Math.min(...ouvertures), 400);
  noter('Feuilleter la cartographie', Math.min(...blocages), 50);
  await page.close();
}
