import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { accessibilityFaults } from '../accessibility';
import { expect, test } from '../app';
import { browserWith } from '../browser';
import { bouton, champ, onglet, ouvrirLeLivre } from '../controls';
import { aucunFichierPerdu, garderUneTrace, lignesDuCarnet, parler, quiRetranscrit, repondre } from '../writing';

/** A steady tone of −20 dB, which the browser plays into its microphone again and again. */
function unSonTenu(): string {
  const [frequence, amplitude] = [48_000, 0.1 * Math.SQRT2 * 32_767];
  const son = Int16Array.from({ length: frequence * 10 }, (_, n) => amplitude * Math.sin((2 * Math.PI * n) / 64));
  const entete = Buffer.from('RIFF    WAVEfmt                     data    ');
  for (const [place, valeur] of [
    [4, 36 + son.byteLength],
    [16, 16],
    [20, 0x1_0001],
    [24, frequence],
    [28, frequence * 2],
    [32, 0x10_0002],
    [40, son.byteLength],
  ] as const) {
    entete.writeUInt32LE(valeur, place);
  }
  const fichier = join(mkdtempSync(join(tmpdir(), 'pagelin-')), 'son.wav');
  writeFileSync(fichier, Buffer.concat([entete, Buffer.from(son.buffer)]));
  return fichier;
}

test.use({
  permissions: ['microphone'],
  launchOptions: browserWith(
    `--use-file-for-fake-audio-capture=${unSonTenu()}`,
    '--autoplay-policy=no-user-gesture-required',
  ),
});

// A browser takes a steady tone for noise, and would filter it away.
test.beforeEach(({ page }) =>
  page.addInitScript(() => {
    const demander = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices);
    navigator.mediaDevices.getUserMedia = () =>
      demander({ audio: { autoGainControl: false, noiseSuppression: false, echoCancellation: false } });
  }),
);

async function enregistrer(page: Page, secondes = 1): Promise<void> {
  await parler(page, secondes);
  await bouton(page, /^Arrêter, /).click();
  await expect(page.getByRole('timer')).toHaveCount(0);
}

test('a voice is recorded, heard, transcribed, recorded again and kept with its wave', async ({ page, appli }) => {
  test.slow();
  await appli.ouvrir({ bibliotheque: 'quelques-livres', telephone: quiRetranscrit({ retenue: true }) });
  await ouvrirLeLivre(page, 'Une vie');
  await garderUneTrace(page, 'Voix');
  await parler(page, 3);
  await page.keyboard.press('Escape');
  expect(await accessibilityFaults(page)).toEqual([]);
  await bouton(page, 'Annuler').click();
  await expect(page.getByText('Ta voix sur Une vie n’est pas gardée.')).toBeVisible();
  await bouton(page, 'Continuer').click();
  await enregistrer(page);
  await expect(page.getByText('Pagelin écoute ta voix, sur ce téléphone.')).toBeVisible();
  await bouton(page, 'Arrêter').click();
  await repondre(page, { speech: { morceaux: ['Première', 'prise.'] } });
  await bouton(page, 'Retranscrire ma voix').click();
  await expect(bouton(page, 'Première prise.')).toBeVisible();
  await expect(bouton(page, 'Déplier')).toHaveCount(0);

  const longue = 'Jeanne regarde la pluie depuis sa fenêtre. '.repeat(5).trim();
  await repondre(page, { speech: { morceaux: [longue] } });
  await bouton(page, 'Réenregistrer').click();
  await enregistrer(page, 2);
  await bouton(page, 'Déplier').click();
  expect(await accessibilityFaults(page)).toEqual([]);
  await bouton(page, 'Écouter').click();
  await expect(page.getByText(/^0:0[1-9] \/ 0:\d\d$/)).toBeVisible();
  await expect(bouton(page, 'Écouter')).toBeVisible({ timeout: 30_000 });

  await bouton(page, longue).click();
  await expect(champ(page, 'Ce que tu as dit')).toBeFocused();
  await champ(page, 'Ce que tu as dit').fill('Mes mots.');
  await repondre(page, { speech: { morceaux: ['Les siens.'] } });
  await bouton(page, 'Retranscrire ma voix').click();
  await bouton(page, 'Ajouter à la suite').click();
  await expect(champ(page, 'Ce que tu as dit')).toHaveValue('Mes mots.\nLes siens.');
  await bouton(page, 'Garder').click();
  await expect(page.getByText('Voix gardée')).toBeVisible();

  const voix = (await lignesDuCarnet(page)).at(-1)!;
  expect(voix).toMatchObject({ retranscription: 'Mes mots.\nLes siens.', retranscriptionRetouchee: 1 });
  expect(voix.dureeSon).toBeGreaterThanOrEqual(2000);
  // −20 dB, on a scale that begins at −60.
  expect(Math.max(...JSON.parse(String(voix.onde)))).toBeCloseTo(2 / 3, 1);
  await aucunFichierPerdu(page, 1);

  await bouton(page, /Mes mots/).click();
  await bouton(page, 'Plus d’actions').last().click();
  await bouton(page, 'Modifier').click();
  await bouton(page, 'Retranscrire ma voix').click();
  await bouton(page, 'Remplacer ce que j’ai écrit').click();
  await expect(bouton(page, 'Les siens.')).toBeVisible();
  await bouton(page, 'Annuler').click();
  await expect(page.getByText('Tes changements sur Une vie ne sont pas gardés.')).toBeVisible();
  await bouton(page, 'Ne pas enregistrer').click();
  expect((await lignesDuCarnet(page)).at(-1)).toEqual(voix);
});

test('a missing language is downloaded, a sound that is gone says so, and giving up leaves no file', async ({
  page,
  appli,
}) => {
  const speech = { installees: ['en-US'], connues: ['fr-FR'], refusee: true };
  await appli.ouvrir({ bibliotheque: 'quelques-livres', telephone: quiRetranscrit(speech) });
  await ouvrirLeLivre(page, 'Une vie');
  await garderUneTrace(page, 'Voix');
  await enregistrer(page);
  await bouton(page, 'Télécharger le français').click();
  await expect(page.getByText('La retranscription n’a pas pu se faire cette fois.')).toBeVisible();
  await repondre(page, { speech: {} });
  await bouton(page, 'Réessayer').click();
  await expect(page.getByText(/^Aucun mot reconnu dans cette voix/)).toBeVisible();

  await page.evaluate(() => {
    const { fichiers } = globalThis.__PAGELIN_DISQUE__!;
    for (const nom of fichiers.keys()) if (nom.endsWith('.m4a')) fichiers.set(nom, new Uint8Array([1, 2, 3]));
  });
  await bouton(page, 'Écouter').click();
  await expect(page.getByRole('dialog').getByText('Son introuvable sur ce téléphone')).toBeVisible();
  await bouton(page, 'Annuler').click();
  await bouton(page, 'Effacer').click();
  await aucunFichierPerdu(page, 0);
});

test('without the microphone, a note is written instead', async ({ page, appli }) => {
  await appli.ouvrir({ bibliotheque: 'quelques-livres', telephone: { reponses: { sound: 'refuse' } } });
  await ouvrirLeLivre(page, 'Une vie');
  await garderUneTrace(page, 'Voix');
  await expect(page.getByText(/^Pagelin n’a pas accès au micro/)).toBeVisible();
  await bouton(page, 'Écrire une note à la place').click();
  await expect(champ(page, 'Ta note')).toBeFocused();
});

test('a voice plays on from tab to tab, and one whose file is gone says so', async ({ page, appli }) => {
  await appli.ouvrir({ bibliotheque: 'quelques-livres' });
  await onglet(page, 'Carnet').click();
  await garderUneTrace(page, 'Voix');
  await enregistrer(page, 2);
  await expect(page.getByText(/^Ce téléphone ne sait pas retranscrire\./)).toBeVisible();
  await bouton(page, 'Garder').click();

  // Whatever this machine's pace, the voice must still be playing on the other tab.
  await page.evaluate(() => {
    const { play } = HTMLMediaElement.prototype;
    HTMLMediaElement.prototype.play = function (this: HTMLMediaElement) {
      this.loop = true;
      return play.call(this);
    };
  });
  await bouton(page, 'Écouter').click();
  await onglet(page, 'Accueil').click();
  await expect(onglet(page, 'Carnet').locator('svg')).toHaveCount(0);
  await onglet(page, 'Carnet').click();
  await bouton(page, 'Pause').click();

  await page.evaluate(() => {
    const { fichiers } = globalThis.__PAGELIN_DISQUE__!;
    for (const nom of fichiers.keys()) if (nom.endsWith('.m4a')) fichiers.delete(nom);
  });
  await bouton(page, 'Écouter').click();
  await expect(page.getByRole('alert').getByText('Son introuvable sur ce téléphone')).toBeVisible();
});
