import type { Locator, Page } from '@playwright/test';
import { CODE_INCONNU } from '../catalogue-books';
import { lesCatalogues } from '../catalogues';
import { expect, test } from '../gallery/gallery';

const button = (page: Page | Locator, name: string | RegExp) => page.getByRole('button', { name, exact: true });

/** How the summary ended: its message, and what it wrote. */
const end = (page: Page, message: string | RegExp) =>
  expect(page.getByRole('heading', { name: message })).toBeVisible();

async function importer(page: Page, contenu: string | Buffer): Promise<void> {
  const choix = page.waitForEvent('filechooser');
  await button(page, 'Importer une liste').click();
  await (await choix).setFiles({ name: 'livres.csv', mimeType: 'text/csv', buffer: Buffer.from(contenu) });
}

function avecSaCle(douze: string): string {
  const somme = [...douze].reduce((total, chiffre, place) => total + Number(chiffre) * (place % 2 ? 3 : 1), 0);
  return douze + ((10 - (somme % 10)) % 10);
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

test('a list of 5,000 books is read, reviewed and written without making its reader wait', async ({
  gallery,
  page,
}) => {
  await page.addInitScript(cataloguesQuiNeConnaissentRien);
  const rangees = Array.from({ length: 5000 }, (_, rang) => {
    const isbn = avecSaCle(`97820999${String(rang).padStart(4, '0')}`);
    return `="${isbn}";"Livre ""${rang}""";Auteur ${rang % 300};lu;4;"Un avis,\nsur deux lignes"`;
  });
  await gallery.open('import');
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
  await button(page, 'Écarter Livre "4999" du lot').click();
  expect((await vu()).blocage).toBeLessThan(200);

  const revue = await travail();
  await button(page, 'Ajouter').click();
  await expect(page.getByText(/^Fini : 4.999 livres ajoutés\./)).toBeVisible({ timeout: 15_000 });
  const ecrite = await travail();
  expect(ecrite - revue).toBeLessThan(5);
});

test('a file without books says why, and opens no summary', async ({ gallery, page }) => {
  const refusees: [Buffer | string, RegExp][] = [
    ['', /^Ce fichier est vide/],
    [Buffer.from([0x50, 0x4b, 3, 4, 0, 0, 0, 0]), /^Ce fichier ne se lit pas/],
    ['Nom;Prix\nLampe;12', /^Ce tableau n’a ni colonne ISBN/],
    ['ISBN;Titre\n;\n', /^Aucune ligne de ce tableau/],
  ];
  await gallery.open('import');
  for (const [contenu, phrase] of refusees) {
    await importer(page, contenu);
    await end(page, phrase);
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

test('a list is filed as it says, and every row is told', async ({ gallery, page, context }) => {
  await lesCatalogues().brancher(context);
  await gallery.open('import');
  await importer(page, LISTE);
  await expect(page.getByText('4 nouveaux')).toBeVisible();
  await expect(page.getByText('1 sans statut', { exact: true })).toBeVisible();
  await expect(page.getByText('5 étoiles · lu le 14 mai 2023')).toBeVisible();
  await expect(page.getByText('Un livre de famille')).toBeVisible();
  await expect(page.getByText('Pas trouvé au catalogue')).toBeVisible();
  await expect(page.getByText('lu : « Un titre que personne ne connaît, Personne »')).toBeVisible();

  await button(page, 'Ajouter').click();
  await expect(page.getByRole('alert')).toHaveText('3 livres et 1 envie ajoutés.');
  await expect(page.getByText('L’Île aux lichens')).toBeVisible();

  // What was added stays: leaving says so, and the total tells it.
  await button(page, 'Fermer le bilan').click();
  await expect(page.getByText('Abandonner les 2 codes lus ?')).toBeVisible();
  await expect(page.getByText('Ce qui est déjà ajouté reste. Le reste n’est pas gardé.')).toBeVisible();
  await button(page, 'Abandonner').click();
  await end(page, /"livres":3,"editions":0,"envies":1/);

  await button(page, 'Importer une liste').waitFor();
});

test('leaving in the middle asks first, writes nothing, and takes back no choice', async ({ gallery, page }) => {
  await gallery.open('bilan-codes');
  await button(page, 'Mes livres. Je l’ai').first().click();
  await button(page, 'Lu').click();
  await button(page, 'Fermer le bilan').click();
  await expect(page.getByText('Rien n’a été enregistré, et le lot ne se retrouve pas après.')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByText('1 nouveau', { exact: true })).toBeVisible();
  await button(page, 'Fermer le bilan').click();
  await button(page, 'Abandonner').click();
  await end(page, /"livres":0,"editions":0,"envies":0/);
});

test('a number that belongs to another book keeps the batch out, and is shown', async ({ gallery, page }) => {
  await gallery.open('bilan-codes');
  await button(page, 'Mettre tout le lot au même statut').click();
  await button(page.getByRole('dialog'), 'À lire').click();
  await button(page, 'Ajouter').click();
  await expect(page.getByText(/^Le lot n’a pas pu être ajouté/)).toBeVisible();
  await expect(page.getByText('Ce livre n’a pas pu entrer. Tu peux l’écarter du lot.')).toBeInViewport();
  await button(page, 'Écarter Le Phare du lot').click();
  await button(page, 'Réessayer').click();
  await end(page, /^Fini : 10 livres ajoutés\./);
});

test('a summary of photos waits for the last one, then closes by itself', async ({ gallery, page }) => {
  await gallery.open('bilan-photos');
  await expect(page.getByText('2 à ajouter · 1 déjà chez toi')).toBeVisible();
  await button(page, 'Reprendre').click();
  await expect(page.getByText('La première photo se lit…')).toBeVisible();
  await button(page, 'Chercher, lu : « Mém… d’un »').click();
  await button(page, 'Chercher, lu : « Les oiseaux, P. »').click();
  await button(page, 'Mettre tout le lot au même statut').click();
  await button(page.getByRole('dialog'), 'Lu').click();
  await button(page, 'Ajouter 2 livres').click();
  await expect(page.getByText('2 livres ajoutés.')).toBeVisible();
  await button(page, 'Fermer le bilan').click();
  await expect(page.getByText('Abandonner la photo qui se lit ?')).toBeVisible();
  await button(page, 'Annuler').click();
  await button(page, 'Reprendre').click();
  await end(page, /^Fini : 2 livres ajoutés\. .*"livres":2/);
});

test('a photographed shelf takes its books in the order of the photo', async ({ gallery, page, context }) => {
  await lesCatalogues().brancher(context);
  await gallery.open('bilan-etagere');
  await button(page, 'Mettre toutes les cartes Mes livres au même statut').click();
  await button(page.getByRole('dialog'), 'Lu').click();

  // The two spines that nobody could read, one after the other.
  await button(page, 'Chercher les 2 tranches, une à une').click();
  await button(page, /^Je n’ai pas trouvé mon livre/).click();
  await page.getByLabel('Titre', { exact: true }).fill('Mémoires d’un phare');
  await page.getByLabel('ISBN').fill('978');
  await expect(page.getByText('Il manque l’auteur.')).toBeVisible();
  await button(page, 'Choisir Anonyme').click();
  await expect(page.getByText('L’ISBN n’est pas valide : corrige-le, ou laisse-le vide.')).toBeVisible();
  await page.getByLabel('ISBN').fill('');
  await button(page, 'Valider').click();
  await expect(page.getByText('Tranche 2 sur 2')).toBeVisible();
  await button(page, 'Ignorer cette tranche').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await button(page, 'Mettre toutes les cartes Mes livres au même statut').click();
  await button(page.getByRole('dialog'), 'Lu').click();

  // The shelf is gone when the books are written, and back for the second try: nothing is written twice.
  await button(page, 'Reprendre').click();
  await button(page, 'Ranger 4 livres').click();
  await expect(page.getByText(/^Les livres sont dans ta bibliothèque, mais/)).toBeVisible();
  await expect(page.getByRole('checkbox')).toHaveCount(4);
  await button(page, 'Reprendre').click();
  await button(page, 'Réessayer').click();
  await end(page, /^Fini : 4 livres rangés sur l’étagère\. .*"livres":3/);
  await expect(
    page.getByText('Sur l’étagère : La Mer, Mémoires d’un phare, Un hiver sans neige, Le Phare'),
  ).toBeVisible();
});

test('a book of the library is left off the shelf, or put back on it', async ({ gallery, page }) => {
  await gallery.open('bilan-etagere');
  const mien = page.getByRole('checkbox', { name: /^Un hiver sans neige/ });
  await mien.click();
  await expect(mien).toHaveAccessibleName('Un hiver sans neige, Dans Mes livres, non coché');
  await expect(page.getByText('Laissé hors de cette étagère')).toBeVisible();
  await expect(button(page, 'Ranger')).toBeDisabled();
  await mien.click();
  await expect(button(page, 'Ranger 1 livre')).toBeEnabled();
});

for (const mode of ['clair', 'sombre'] as const) {
  test(`an accessibility check finds nothing in a summary (${mode})`, async ({ gallery }) => {
    for (const name of ['bilan-codes', 'bilan-photos', 'bilan-etagere']) {
      await gallery.open(name, { mode });
      expect(await gallery.faults(), name).toEqual([]);
    }
  });
}
