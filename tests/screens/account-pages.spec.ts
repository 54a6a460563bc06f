import { LEA, seConnecter } from '../account';
import { bouton, champ } from '../controls';
import { expect, test } from '../gallery/gallery';
import { regards } from '../looking';
import { brancherLeRelais, RelaisDuBanc } from '../relay';

/** The gallery takes any other status for a fault of the page. */
const NE_COMPREND_PAS = { statut: 200, corps: {} };

for (const [mode, texts] of [
  ['clair', 1],
  ['sombre', 1],
  ['clair', 2],
] as const) {
  test(`every step of the first launch can be read (${mode}, texts of size ${texts})`, async ({ gallery, page }) => {
    const relais = new RelaisDuBanc();
    await brancherLeRelais(page, relais);
    const voir = regards(page, `${mode}-${texts}`);
    await gallery.open('premier-lancement', { mode, texts });
    await voir('debut-01-choix', 'Créer ma bibliothèque');
    await bouton(page, 'Commencer sans adresse').click();
    await voir('debut-02-sans-adresse', /^C’est la version découverte/);
    await bouton(page, 'Donner mon adresse').click();
    await voir('debut-03-adresse', 'À quelle adresse la garder ?');
    await bouton(page, 'Retour').click();

    await bouton(page, 'Retrouver ma bibliothèque').click();
    await voir('debut-04-retrouver', 'À quelle adresse est-elle gardée ?');
    relais.impose.set('/sauvegarde/commencer', NE_COMPREND_PAS);
    await seConnecter(page, relais);
    await voir('debut-05-arret', /^Le relais n’a pas répondu comme prévu.* Rien n’a changé sur ce téléphone\.$/);
    relais.impose.clear();
    await bouton(page, 'Réessayer').click();
    await voir('debut-06-aucune', 'Aucune bibliothèque à cette adresse');
    await bouton(page, 'Créer ma bibliothèque').click();

    await expect(page.getByRole('progressbar', { name: 'Étape 3 sur 7' })).toBeVisible();
    await voir('debut-07-en-ligne', 'Ce qui part en ligne');
    await page.getByRole('link', { name: 'Tout ce qui est gardé, et où' }).click();
    await voir('debut-08-texte', 'En bref');
    await bouton(page, 'Ce qui part en ligne').click();
    await bouton(page, 'Continuer').click();
    await voir('debut-09-accords', 'Lire mes photos en ligne');
    await bouton(page, 'Passer').click();
    await champ(page, 'Prénom ou surnom').fill('Élise');
    await voir('debut-10-ex-libris', 'La bibliothèque d’Élise');
    await bouton(page, 'Lampe').click();
    await bouton(page, 'Continuer').scrollIntoViewIfNeeded();
    await voir('debut-11-embleme', 'Lampe · Pour qui lit tard.');
    await bouton(page, 'Continuer').click();
    await page.getByRole('checkbox', { name: 'Poésie' }).click();
    await voir('debut-12-lectures', 'Ce que tu aimes lire');
    await bouton(page, 'Passer').click();
    await bouton(page, 'Autre durée').click();
    await page.getByRole('switch', { name: 'Me le rappeler' }).click();
    await voir('debut-13-rythme', 'Ton téléphone va te demander la permission.');
    await bouton(page, 'Vers 21:00').click();
    await voir('debut-14-heure', 'Enregistrer');
  });

  test(`the tenth book leads to a first backup (${mode}, texts of size ${texts})`, async ({ gallery, page }) => {
    const relais = new RelaisDuBanc();
    await brancherLeRelais(page, relais);
    const voir = regards(page, `${mode}-${texts}`);
    await gallery.open('dixieme-livre', { mode, texts });

    await bouton(page, 'Dix livres').click();
    await voir('compte-02-dixieme', 'Dix livres, et quelques traces');
    await bouton(page, 'Garder à l’abri').click();
    const fin = relais.retenir('/sauvegarde/terminer');
    relais.impose.set('/sauvegarde/terminer', NE_COMPREND_PAS);
    await seConnecter(page, relais);
    await fin.arrivee;
    await voir('compte-03-en-route', /^Si tu fermes l’application/);
    fin.lacher();
    await voir('compte-04-arretee', 'La sauvegarde s’est arrêtée en route');
    relais.impose.clear();
    await bouton(page, 'Réessayer').click();
    await voir('compte-05-faite', 'Ta bibliothèque est à l’abri');
    const livres = relais.sauvegardeDe(LEA)!.tables.livres!.filter(({ etatLecture }) => etatLecture !== 'envie').length;
    await expect(page.getByText(new RegExp(`^${livres} livres, .* sont gardés en ligne\\.$`))).toBeVisible();
    await bouton(page, 'Continuer').click();
    await bouton(page, 'Retrouver').click();
    await voir('compte-09-d-ou', 'Choisis d’où elle revient.');
  });
}
