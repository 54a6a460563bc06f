// Times what a reader feels of a library of 10,000 books in the built app: npm run bench:screens [-- launch notebook …]

import { spawn, spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { type Browser, type BrowserContext, chromium, type Page } from '@playwright/test';
import tests from '../../playwright.config';
import { appliSur } from '../app';
import { champ, onglet } from '../controls';
import { mesurerLaSauvegarde } from './backup';
import { mesurerLesPropositions } from './discovery';
import { mesurerLAccueil } from './home';
import { mesurerLImport } from './import';
import { mesurerLAtelier } from './inspector';
import { mesurerLeCarnet } from './notebook';
import { mesurerLesFiches } from './people';
import { mesurerLesReglages } from './settings';
import { mesurerLesEtageres } from './shelves';
import { mesurerLaCartographie } from './statistics';
import { mesurerLaVeine } from './vein';
import { mesurerLEcriture } from './writing';

const APP = process.env.PAGELIN_APP ?? 'build/app';
const PORT = process.env.PAGELIN_PORT ?? '8095';
const BIBLIOTHEQUE = 'dix-mille-livres';

const LECTRICE = {
  baseURL: `http://localhost:${PORT}`,
  viewport: { width: 390, height: 844 },
  locale: 'fr-FR',
  timezoneId: 'Europe/Paris',
} as const;

function fabriquer(commande: string, ...reste: string[]): void {
  if (spawnSync(commande, reste, { stdio: 'inherit' }).status !== 0) process.exit(1);
}

if (!existsSync(`${process.env.PAGELIN_LIBRARIES ?? 'build/libraries'}/${BIBLIOTHEQUE}.db`)) {
  fabriquer('node', 'scripts/libraries.mjs');
}
if (!existsSync(APP)) fabriquer('npx', 'expo', 'export', '--platform', 'web', '--output-dir', APP);

/** Other work on this machine only adds to a measure: the shortest of three is the app's own. */
async function laPlusCourte(mesurer: () => Promise<number>): Promise<number> {
  return Math.min(await mesurer(), await mesurer(), await mesurer());
}

/** A browser that has kept a library from an earlier visit; without a name, an empty one whose reader went on to the tabs. */
async function dejaVenue(navigateur: Browser, bibliotheque?: string): Promise<BrowserContext> {
  const contexte = await navigateur.newContext(LECTRICE);
  const page = await contexte.newPage();
  await appliSur(page).ouvrir({ bibliotheque });
  if (!bibliotheque) await page.getByRole('button', { name: 'Passer' }).click();
  await page.getByRole('tablist').waitFor();
  // A library is written a moment after it has changed.
  await page.waitForTimeout(3000);
  await page.close();
  return contexte;
}

/** Milliseconds until the tabs are there, on a processor four times slower. The opening plays over them in its own time. */
async function lancer(contexte: BrowserContext): Promise<number> {
  const page = await contexte.newPage();
  const outils = await contexte.newCDPSession(page);
  await outils.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await page.goto('/');
  const arrivee = await page.waitForFunction(() => document.querySelector('[role=tablist]') && performance.now());
  const ms = (await arrivee.jsonValue())!;
  await page.close();
  return ms;
}

/** Milliseconds from a touch or a key to the picture that answers it, as the browser counts them: by steps of 8. */
async function jusquALImage(page: Page, agir: () => Promise<void>): Promise<number> {
  await page.evaluate(() => {
    const lieu = window as unknown as { reponses: number[]; veille?: PerformanceObserver };
    lieu.veille?.disconnect();
    lieu.reponses = [0];
    lieu.veille = new PerformanceObserver((liste) => {
      for (const { duration } of liste.getEntries()) lieu.reponses.push(duration);
    });
    lieu.veille.observe({ type: 'event', durationThreshold: 16 } as PerformanceObserverInit);
  });
  await agir();
  await page.waitForTimeout(400);
  return page.evaluate(() => Math.max(...(window as unknown as { reponses: number[] }).reponses));
}

/** From the top of the list to its bottom, so many points at each frame. The longest time that the page was blocked. */
async function defiler(page: Page, pas: number): Promise<number> {
  return page.evaluate(async (pas) => {
    const liste = [...document.querySelectorAll('div')].find(
      (vue) => vue.scrollHeight > 20 * vue.clientHeight && getComputedStyle(vue).overflowY === 'auto',
    )!;
    const blocages = [0];
    const veille = new PerformanceObserver((taches) => {
      for (const { duration } of taches.getEntries()) blocages.push(duration);
    });
    veille.observe({ type: 'longtask' });
    liste.scrollTop = 0;
    while (liste.scrollTop + liste.clientHeight < liste.scrollHeight - 1) {
      liste.scrollTop += pas;
      await new Promise(requestAnimationFrame);
    }
    await new Promise((fini) => setTimeout(fini, 300));
    veille.disconnect();
    return Math.max(...blocages);
  }, pas);
}

const serveur = spawn(process.execPath, ['scripts/serve.mjs', APP, PORT], { stdio: 'ignore' });
const navigateur = await chromium.launch(tests.use?.launchOptions);

function noter(mesure: string, ms: number, auPlus: number): void {
  console.log(`${mesure.padEnd(48)}${ms.toFixed(0).padStart(6)} ms${ms > auPlus ? `  ← trop, ${auPlus} au plus` : ''}`);
}

async function mesurerLeLancement(): Promise<void> {
  const lancements: { vide: number[]; pleine: number[] } = { vide: [], pleine: [] };
  const contextes = { vide: await dejaVenue(navigateur), pleine: await dejaVenue(navigateur, BIBLIOTHEQUE) };
  for (let rang = 0; rang < 7; rang += 1) {
    // By turns: what else this machine does then weighs on both alike.
    lancements.vide.push(await lancer(contextes.vide));
    lancements.pleine.push(await lancer(contextes.pleine));
  }
  const vide = Math.min(...lancements.vide);
  noter('Lancer l’app, sans un livre', vide, Number.POSITIVE_INFINITY);
  noter('Lancer l’app, avec 10 000 livres', Math.min(...lancements.pleine), 1.3 * vide);
}

async function mesurerMesLivres(): Promise<void> {
  const page = await navigateur.newPage(LECTRICE);
  await appliSur(page).ouvrir({ bibliotheque: BIBLIOTHEQUE });
  const toucherLOnglet = async () => {
    await onglet(page, 'Livres').click();
    await page.getByText(/^\d+ livres$/).waitFor();
  };
  noter('Toucher l’onglet, la première fois', await jusquALImage(page, toucherLOnglet), 300);
  await onglet(page, 'Accueil').click();
  noter('Toucher l’onglet, les fois suivantes', await jusquALImage(page, toucherLOnglet), 300);

  for (const mode of ['couvertures', 'liste']) {
    for (const pas of [2000, 40_000]) {
      noter(`Défiler (${mode}, ${pas} points par image)`, await laPlusCourte(() => defiler(page, pas)), 50);
    }
    await page.getByRole('button', { name: /^Afficher en/ }).click();
  }

  await page.getByRole('button', { name: 'Chercher', exact: true }).click();
  for (const texte of ['la neige mar', 'anaïs', 'xyz']) {
    for (let i = 0; i < texte.length; i += 1) {
      const frapper = async () => {
        await champ(page).fill(texte.slice(0, i));
        await page.waitForTimeout(400);
        return jusquALImage(page, () => page.keyboard.type(texte[i]!));
      };
      noter(`Taper « ${texte.slice(0, i + 1)} »`, await laPlusCourte(frapper), 50);
    }
  }
}

const nouvelle = (options = {}) => navigateur.newPage({ ...LECTRICE, ...options });
const outils = { noter, jusquALImage };

const MESURES: Record<string, () => Promise<void>> = {
  launch: mesurerLeLancement,
  library: mesurerMesLivres,
  import: async () => mesurerLImport(await nouvelle(), noter),
  people: async () => mesurerLesFiches(await nouvelle(), jusquALImage, noter),
  shelves: async () => mesurerLesEtageres(await nouvelle({ hasTouch: true }), noter),
  home: async () => mesurerLAccueil(await nouvelle({ hasTouch: true }), noter),
  settings: async () => mesurerLesReglages(await nouvelle(), noter),
  discovery: async () => mesurerLesPropositions(await nouvelle(), outils),
  inspector: async () => mesurerLAtelier(await nouvelle(), outils),
  vein: async () => mesurerLaVeine(await nouvelle(), noter),
  backup: () => mesurerLaSauvegarde(nouvelle, noter),
  statistics: async () => mesurerLaCartographie(await nouvelle(), noter),
  writing: async () => mesurerLEcriture(await nouvelle(), outils),
  notebook: async () => mesurerLeCarnet(await nouvelle(), outils),
};

const demandees = process.argv.filter((mot) => mot in MESURES);
try {
  for (const nom of demandees.length > 0 ? demandees : Object.keys(MESURES)) {
    console.log(`\n${nom}`);
    await MESURES[nom]!();
    // An app left open would go on working beside the next measure.
    for (const contexte of navigateur.contexts()) await contexte.close();
  }
} finally {
  await navigateur.close();
  serveur.kill();
}
process.exit(0);
