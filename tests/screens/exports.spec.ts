import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { strFromU8, unzipSync } from 'fflate';
import { bouton } from '../controls';
import { expect, test } from '../gallery/gallery';
import { poserLesFichiersDuCarnet } from '../notebook-files';

const NOM = 'Carnet Pagelin 2026-03-10';

/** The file that leaves the phone, and what the sheet tells its owner. */
async function exporter(page: Page, libelle: string) {
  const [fichier] = await Promise.all([page.waitForEvent('download'), bouton(page, libelle).click()]);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  return { octets: readFileSync(await fichier.path()), ...JSON.parse(await page.getByRole('status').innerText()) };
}

test('the notebook leaves as an archive with its files, and one book as a bare table', async ({ gallery, page }) => {
  await gallery.open('exports');
  await poserLesFichiersDuCarnet(page);
  await bouton(page, 'Le carnet').click();
  await expect(bouton(page, 'PDF')).toBeDisabled();
  expect(await gallery.faults()).toEqual([]);
  const tout = await exporter(page, 'Exporter 11 traces');
  expect(tout).toMatchObject({ nom: `${NOM}.zip`, pasJoints: { photos: 1, voix: 1 } });
  const archive = unzipSync(tout.octets);
  expect(Object.keys(archive)).toEqual([
    `${NOM}/${NOM}.md`,
    `${NOM}/voix/voix-1.m4a`,
    `${NOM}/photos/photo-une page.jpg`,
  ]);
  expect(strFromU8(archive[`${NOM}/${NOM}.md`]!)).toContain('](photos/photo-une%20page.jpg)');

  await bouton(page, 'Le carnet').click();
  await bouton(page, 'Un livre').click();
  await expect(bouton(page, 'Exporter 0 trace')).toBeDisabled();
  await bouton(page, 'Bel-Ami, 2 traces').click();
  await bouton(page, 'Tableur').click();
  const unLivre = await exporter(page, 'Exporter 2 traces');
  expect(unLivre.nom).toBe(`${NOM}.csv`);
  expect(unLivre.octets.toString()).toMatch(/^\uFEFFtype;texte;.*\r\nnote;"'=SOMME/);
});

test('the printed page carries its typefaces and smaller photos, and no long word widens it', async ({
  gallery,
  page,
}) => {
  await gallery.open('exports', { phone: { reponses: { pdf: true } } });
  await poserLesFichiersDuCarnet(page);
  await bouton(page, 'Le carnet').click();
  const pdf = await exporter(page, 'Exporter 11 traces');
  expect(pdf).toMatchObject({ nom: `${NOM}.pdf`, pasJoints: { photos: 1, voix: 0 } });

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

test('the library leaves as the file that its preview begins', async ({ gallery, page }) => {
  await gallery.open('exports');
  await bouton(page, 'La bibliothèque').click();
  const apercu = page.getByRole('group', { name: /^Aperçu du fichier\./ });
  await expect(apercu).toContainText('## Le Grand Meaulnes');
  expect(await gallery.faults()).toEqual([]);
  await bouton(page, 'Mes citations et mes notes').click();
  expect((await exporter(page, 'Exporter 20 livres')).octets.toString()).not.toContain('chaudron fêlé');
  await bouton(page, 'La bibliothèque').click();
  expect((await exporter(page, 'Exporter 20 livres')).octets.toString()).toContain('chaudron fêlé');

  await bouton(page, 'La bibliothèque').click();
  await bouton(page, 'Tableur').click();
  await expect(bouton(page, 'Mes citations et mes notes')).toHaveCount(0);
  const debut = (await apercu.innerText()).replace(/…$/, '');
  const tableur = await exporter(page, 'Exporter 20 livres');
  expect(tableur.nom).toBe('Bibliothèque Pagelin 2026-03-10.csv');
  expect(
    tableur.octets
      .toString()
      .replaceAll('\r', '')
      .slice(0, debut.length + 1),
  ).toBe(`\uFEFF${debut}`);
});

test('a phone that can’t share says so, and the choices stay', async ({ gallery, page }) => {
  await gallery.open('exports', { phone: { absents: ['share'] } });
  await bouton(page, 'Le carnet').click();
  await bouton(page, 'Tableur').click();
  await bouton(page, 'Exporter 11 traces').click();
  await expect(page.getByText('Rien n’a été exporté. Le partage n’existe pas sur cet appareil.').first()).toBeVisible();
  await expect(bouton(page, 'Tableur')).toHaveAttribute('aria-pressed', 'true');
  await expect(page.getByRole('status').first()).toHaveText('{}');
});
