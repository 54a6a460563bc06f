import { accessibilityFaults } from '../accessibility';
import { expect, test } from '../app';
import { bouton } from '../controls';
import { FEMME, ROMANCIER } from '../encyclopedia/world';
import { poserLeMoment } from '../moment';
import { dejaConnectee } from '../session';

const bibliotheque = 'quelques-livres';

test('the writer born this day has a card and a page, which keeps her date past midnight', async ({
  appli,
  page,
  encyclopedie,
}) => {
  void encyclopedie;
  await appli.ouvrir({ bibliotheque });
  const carte = bouton(page, 'Ce jour a vu naître Maëlle Kervadec, le 10 mars.');
  await expect(carte).toContainText(
    'À découvrirMaëlle KervadecSaint-Malo · 1904 – 1987Romancière et poétesse française.',
  );
  expect(await accessibilityFaults(page)).toEqual([]);

  await carte.click();
  await expect(bouton(page, 'Portrait de Maëlle Kervadec')).toBeVisible();
  await expect(page.getByText('1950Prix Goncourtpour La Maison du passeur')).toBeVisible();
  await expect(page.getByText('À découvrir, les primés d’abord')).toBeVisible();
  await expect(bouton(page, 'Sa fiche auteur')).toHaveCount(0);
  expect(await accessibilityFaults(page)).toEqual([]);

  const ajouter = bouton(page, /^Ajouter .* à tes envies$/).first();
  await expect(ajouter).toHaveAccessibleName('Ajouter La Maison du passeur à tes envies');
  await ajouter.click();
  await expect(bouton(page, 'La Maison du passeur, déjà dans tes envies')).toBeDisabled();
  await bouton(page, 'Annuler').click();
  await expect(ajouter).toHaveAccessibleName('Ajouter La Maison du passeur à tes envies');

  await page.evaluate(poserLeMoment, '2026-03-11T00:10:00+01:00');
  await bouton(page, 'Partager cet anniversaire').click();
  const image = page.getByRole('dialog');
  await expect(image.getByText('Prix Nobel de littérature, 1971').first()).toBeVisible();
  await expect(image.getByText('10mars').first()).toBeVisible();
});

test('one of the reader’s authors comes first, and leads to their books and their page', async ({
  appli,
  page,
  encyclopedie,
}) => {
  void encyclopedie;
  const retouche = "UPDATE auteurs SET nomAffichage = 'Tomas Lindqvarn', dateNaissance = '1961' WHERE nom = 'Proust'";
  await appli.ouvrir({ bibliotheque, retouche });
  await bouton(page, /^Ce jour a vu naître Tomas Lindqvarn/)
    .getByText('Dans ta bibliothèque')
    .click();
  await bouton(page, 'Ouvrir la fiche de Du côté de chez Swann').click();
  await bouton(page, /Ce jour a vu naître/)
    .first()
    .click();
  await bouton(page, 'Sa fiche auteur').click();
  await expect(page.getByText('1 livre de cet auteur')).toBeVisible();
});

test('the AI’s choice says why, under its sign, and names a book to start with', async ({
  appli,
  page,
  relais,
  encyclopedie,
}) => {
  encyclopedie.ajouter({
    qid: 'Q1',
    nom: 'Jeanne Dupont',
    naissance: '1960-03-10',
    faits: { ...FEMME, P106: ROMANCIER },
    lignes: { fr: 'Jeanne Dupont, romancière.' },
  });
  relais.ia['auteur-du-jour'] = { n: 3, pourquoi: 'Pour la mer.', livres: ['Le Phare de Brumeval'] };
  await dejaConnectee(page, relais);
  await appli.ouvrir({ bibliotheque, retouche: "INSERT OR REPLACE INTO reglages VALUES ('ia.propositions', 'oui')" });
  const carte = bouton(page, /^Ce jour a vu naître Jeanne Dupont/);
  await expect(carte).toContainText('Proche de ton universJeanne Dupontnée en 1960Pour la mer.');
  await carte.press('Enter');

  await page.getByRole('note', { name: 'Écrit par Pagelin pour toi. Pour la mer.' }).locator('svg').click();
  await page.getByText('Proposé par Pagelin à partir de tes lectures.').click();
  await bouton(page, 'Ajouter Le Phare de Brumeval à tes envies').click();
  await expect(page.getByRole('note', { name: 'Le Phare de Brumeval, Dans mes envies' })).toBeVisible();
  expect(await accessibilityFaults(page)).toEqual([]);
});

test('switched off, nothing is asked of the encyclopedias', async ({ appli, page, encyclopedie }) => {
  await appli.ouvrir({ bibliotheque, retouche: "INSERT OR REPLACE INTO reglages VALUES ('deTesAuteurs', 'non')" });
  await expect(bouton(page, 'Tes envies')).toBeVisible();
  expect(encyclopedie.demandes.filter((adresse) => adresse.includes('onthisday'))).toEqual([]);
});
