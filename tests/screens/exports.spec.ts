import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { strFromU8, unzipSync } from 'fflate';
import type { Banc } from '../../src/phone/bench';
import { accessibilityFaults } from '../accessibility';
import { type Appli, expect, test } from '../app';
import { bouton } from '../controls';
import { poserLesFichiersDuCarnet } from '../notebook-files';
import { ouvrirTesDonnees } from '../settings';

const NOM = 'Carnet Pagelin 2026-03-10';

const leCarnet = (page: Page) => bouton(page, /^Le carnet\. /);
const laListe = (page: Page) => bouton(page, /^La liste de tes livres\. /);

async function ouvrir(page: Page, appli: Appli, telephone?: Banc): Promise<void> {
  await appli.ouvrir({ bibliotheque: 'un-carnet', telephone });
  await poserLesFichiersDuCarnet(page);
  await ouvrirTesDonnees(page);
}

/** The file that leaves the phone. */
async function exporter(page: Page, libelle: string) {
  const [fichier] = await Promise.all([page.waitForEvent('download'), bouton(page, libelle).click()]);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  return { octets: readFileSync(await fichier.path()), nom: fichier.suggestedFilename() };
}

test('the notebook leaves as an archive with its files, and one book as a bare table', async ({ page, appli }) => {
  await ouvrir(page, appli);
  await leCarnet(page).click();
  await expect(bouton(page, 'PDF')).toBeDisabled();
  expect(await accessibilityFaults(page)).toEqual([]);
  const tout = await exporter(page, 'Exporter 11 traces');
  await expect(leCarnet(page)).toContainText(
    `${NOM}.zip est prêt. À toi de choisir où tu le ranges. 1 photo et 1 voix ne sont pas dedans`,
  );
  const archive = unzipSync(tout.octets);
  expect(Object.keys(archive)).toEqual([
    `${NOM}/${NOM}.md`,
    `${NOM}/voix/voix-1.m4a`,
    `${NOM}/photos/photo-une page.jpg`,
  ]);
  expect(strFromU8(archive[`${NOM}/${NOM}.md`]!)).toContain('](photos/photo-une%20page.jpg)');

  await leCarnet(page).click();
  await bouton(page, 'Un livre').click();
  await expect(bouton(page, 'Exporter 0 trace')).toBeDisabled();
  await bouton(page, 'Bel-Ami, 2 traces').click();
  await bouton(page, 'Tableur').click();
  const unLivre = await exporter(page, 'Exporter 2 traces');
  expect(unLivre.nom).toBe(`${NOM}.csv`);
  expect(unLivre.octets.toString()).toMatch(/^\uFEFFtype;texte;.*\r\nnote;"'=SOMME/);
});

test('the printed page carries its typefaces and smaller photos, and no long word widens it', async ({
  page,
  appli,
}) => {
  await ouvrir(page, appli, { reponses: { pdf: true } });
  await leCarnet(page).click();
  await exporter(page, 'Exporter 11 traces');
  await expect(leCarnet(page)).toContainText(
    `${NOM}.pdf est prêt. À toi de choisir où tu le ranges. 1 photo n’est pas dedans`,
  );

  const html = await page.evaluate(() => globalThis.__PAGELIN_TELEPHONE_DU_BANC__!.gardes!.pdf![0]!);
  const feuille = await page.context().newPage();
  await feuille.setContent(html);
  const vue = await feuille.evaluate(async () => ({
    polices: (await Promise.all([...document.fonts].map((police) => police.load()))).length,
    photos: [...document.images].map(({ naturalHeight }) => naturalHeight),
    deborde: document.documentElement.scrollWidth > document.documentElement.clientWidth,
  }));
  expect(vue).toEqual({ polices: 6, photos: [1080], deborde: false });
  const imprime = (await feuille.pdf({ preferCSSPageSize: true })).toString('latin1');
  expect(/MediaBox \[0 0 ([\d.]+) ([\d.]+)\]/.exec(imprime)!.slice(1).map(Number).map(Math.round)).toEqual([595, 842]);
});

test('the library leaves as the file that its preview begins', async ({ page, appli }) => {
  await ouvrir(page, appli);
  await laListe(page).click();
  const apercu = page.getByRole('group', { name: /^Aperçu du fichier\./ });
  await expect(apercu).toContainText('## Le Grand Meaulnes');
  expect(await accessibilityFaults(page)).toEqual([]);
  await bouton(page, 'Mes citations et mes notes').click();
  expect((await exporter(page, 'Exporter 20 livres')).octets.toString()).not.toContain('chaudron fêlé');
  await laListe(page).click();
  expect((await exporter(page, 'Exporter 20 livres')).octets.toString()).toContain('chaudron fêlé');

  await laListe(page).click();
  await bouton(page, 'Tableur').click();
  await expect(bouton(page, 'Mes citations et mes notes')).toHaveCount(0);
  const debut = (await apercu.innerText()).replace(/…$/, '');
  const tableur = await exporter(page, 'Exporter 20 livres');
  await expect(laListe(page)).toContainText('Bibliothèque Pagelin 2026-03-10.csv est prêt.');
  expect(
    tableur.octets
      .toString()
      .replaceAll('\r', '')
      .slice(0, debut.length + 1),
  ).toBe(`\uFEFF${debut}`);
});

test('a phone that can’t share says so, and the choices stay', async ({ page, appli }) => {
  await ouvrir(page, appli, { absents: ['share'] });
  await leCarnet(page).click();
  await bouton(page, 'Tableur').click();
  await bouton(page, 'Exporter 11 traces').click();
  await expect(page.getByText('Rien n’a été exporté. Le partage n’existe pas sur cet appareil.').first()).toBeVisible();
  await expect(bouton(page, 'Tableur')).toHaveAttribute('aria-pressed', 'true');
  await expect(page.getByText(/est prêt/)).toHaveCount(0);
});
