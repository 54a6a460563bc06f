import type { Page } from '@playwright/test';
import { expect, test } from '../app';
import { avecSaCle, CODE_INCONNU } from '../catalogue-books';
import { bouton } from '../controls';

async function importer(page: Page, contenu: string | Buffer): Promise<void> {
  const choix = page.waitForEvent('filechooser');
  await bouton(page, 'Importer une liste').click();
  await (await choix).setFiles({ name: 'livres.csv', mimeType: 'text/csv', buffer: Buffer.from(contenu) });
}

/** In the page itself: ten thousand answers from outside it would take minutes. */
function cataloguesQuiNeConnaissentRien(): void {
  const { fetch } = window;
  window.fetch = async (adresse, options) => {
    if (String(adresse).startsWith('https://openlibrary.org/')) return new Response('{}');
    if (!String(adresse).startsWith('https://catalogue.bnf.fr/')) return fetch(adresse, options);
    return new Response('<srw:numberOfRecords>0</srw:numberOfRecords>');
  };
}

/** Seconds that the page has worked; unlike a clock, it doesn't count what else this machine does. */
async function travailDe(page: Page): Promise<() => Promise<number>> {
  const outils = await page.context().newCDPSession(page);
  await outils.send('Performance.enable', { timeDomain: 'threadTicks' });
  return async () => {
    const { metrics } = await outils.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')!.value;
  };
}

/** Notes the progress shown, and the longest time that the page could not answer. */
async function regarder(page: Page) {
  const vu = await page.evaluateHandle(() => {
    const vu = { parts: new Set<number>(), blocage: 0 };
    new PerformanceObserver((taches) => {
      for (const { duration } of taches.getEntries()) vu.blocage = Math.max(vu.blocage, duration);
    }).observe({ type: 'longtask' });
    const lire = () => {
      const part = document.querySelector('[role=progressbar][aria-valuenow]')?.getAttribute('aria-valuenow');
      if (part) vu.parts.add(Number(part));
      requestAnimationFrame(lire);
    };
    lire();
    return vu;
  });
  return () => vu.evaluate(({ parts, blocage }) => ({ parts: [...parts], blocage }));
}

test('a list of 5,000 books is read, reviewed and written without making its reader wait', async ({ appli, page }) => {
  await page.addInitScript(cataloguesQuiNeConnaissentRien);
  const rangees = Array.from({ length: 5000 }, (_, rang) => {
    const isbn = avecSaCle(`97820999${String(rang).padStart(4, '0')}`);
    return `="${isbn}";"Livre ""${rang}""";Auteur ${rang % 300};lu;4;"Un avis,\nsur deux lignes"`;
  });
  await appli.ouvrir();
  const vu = await regarder(page);
  const travail = await travailDe(page);
  const ouverte = await travail();
  await importer(page, `\uFEFFISBN13;Titre;Auteur;Statut;Ma note;Mon avis\r\n${rangees.join('\r\n')}`);
  await expect(page.getByText(/en attente/)).toBeVisible();
  const lue = await travail();
  expect(lue - ouverte).toBeLessThan(2);
  const { parts, blocage } = await vu();
  expect(parts.length).toBeGreaterThan(3);
  expect(blocage).toBeLessThan(200);

  await expect(page.getByText('5 000 nouveaux', { exact: true })).toBeVisible({ timeout: 40_000 });
  expect(await page.getByRole('button', { name: /^Écarter / }).count()).toBeLessThan(30);
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, 5_000_000);
  await expect(page.getByText('Livre "4999"')).toBeVisible();
  await bouton(page, 'Écarter Livre "4999" du lot').click();
  expect((await vu()).blocage).toBeLessThan(200);

  const revue = await travail();
  await bouton(page, 'Ajouter').click();
  await expect(page.getByText(/^4.999 livres ajoutés\.$/)).toBeVisible({ timeout: 15_000 });
  await expect(page.getByRole('heading', { name: 'Mes livres' })).toBeVisible();
  const ecrite = await travail();
  expect(ecrite - revue).toBeLessThan(5);
});

test('a file without books says why, and opens no summary', async ({ appli, page }) => {
  const refusees: [Buffer | string, RegExp][] = [
    ['', /^Ce fichier est vide/],
    [Buffer.from([0x50, 0x4b, 3, 4, 0, 0, 0, 0]), /^Ce fichier ne se lit pas/],
    ['Nom;Prix\nLampe;12', /^Ce tableau n’a ni colonne ISBN/],
    ['ISBN;Titre\n;\n', /^Aucune ligne de ce tableau/],
  ];
  await appli.ouvrir();
  for (const [contenu, phrase] of refusees) {
    await importer(page, contenu);
    await expect(page.getByText(phrase)).toBeVisible();
  }
});

const LISTE = `ISBN;Titre;Auteur;Statut;Étoiles;Fini le
9782040110017;;;Lu;5;2023-05-14
9782040110109;;;Envie;;
${CODE_INCONNU};Un livre de famille;Paul Lenoir;À lire;;
9782910110307;;;;;
;Das stille Haus;Greta Holm;Lu;;
;Un titre que personne ne connaît;Personne;Lu;;
`;

test('a list is filed as it says, and every row is told', async ({ appli, page }) => {
  await appli.ouvrir();
  await importer(page, LISTE);
  await expect(page.getByText('5 nouveaux')).toBeVisible();
  await expect(page.getByText('1 sans statut', { exact: true })).toBeVisible();
  await expect(page.getByText('5 étoiles · lu le 14 mai 2023')).toBeVisible();
  await expect(page.getByText('Un livre de famille')).toBeVisible();
  await page.getByText('Un titre que personne ne connaît').scrollIntoViewIfNeeded();
  await appli.photo('liste-importee');

  await bouton(page, 'Ajouter').click();
  await expect(page.getByRole('alert')).toHaveText('4 livres et 1 envie ajoutés.');
  await expect(page.getByText('L’Île aux lichens')).toBeVisible();

  // What was added stays: leaving says so, and the total tells it.
  await bouton(page, 'Fermer le bilan').click();
  await expect(page.getByText(/^Abandonner /)).toBeVisible();
  await expect(page.getByText('Ce qui est déjà ajouté reste. Le reste n’est pas gardé.')).toBeVisible();
  await bouton(page, 'Abandonner').click();
  await expect(page.getByRole('heading', { name: 'Mes livres' })).toBeVisible();
  await expect(page.getByText(/^4 livres/)).toBeVisible();
  await expect(bouton(page, 'Mes envies, 1 livre')).toBeVisible();
});
