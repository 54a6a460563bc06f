import type { Page } from '@playwright/test';
import { appliSur } from '../app';
import { ENTREE, passerLesQuestions, SIX_LIVRES } from '../asking-for-books';
import { lesCatalogues } from '../catalogues';
import { bouton, ouvrirLeLivre } from '../controls';
import { AVEC_SON_ACCORD } from '../proposals';
import { brancherLeRelais, RELAIS, RelaisDuBanc } from '../relay';
import { dejaConnectee } from '../session';
import { blocage } from './home';

const UN_LIVRE_A_TROUVER = `UPDATE livres SET titre = 'Zythum', recherche = 'zythum'
  WHERE id = (SELECT min(livreId) FROM livre_auteur JOIN livres ON livres.id = livreId WHERE etatLecture = 'Lu');`;

/** The longest block of a search in a library of 10,000 books, from the touch to the proposals. */
export async function mesurerLaVeine(page: Page, noter: (mesure: string, ms: number, auPlus: number) => void) {
  const relais = new RelaisDuBanc();
  relais.ia['proposer-du-jour'] = {};
  await brancherLeRelais(page, relais);
  // The first backup would be measured with it.
  await page.route(`${RELAIS}/sauvegarde/**`, (route) => route.abort());
  await lesCatalogues().brancher(page.context());
  await dejaConnectee(page, relais);
  await appliSur(page).ouvrir({ bibliotheque: 'dix-mille-livres', retouche: AVEC_SON_ACCORD + UN_LIVRE_A_TROUVER });
  const mesurer = async (mesure: string, geste: string | RegExp, jusquA: string | RegExp) => {
    const chercher = async () => {
      await bouton(page, geste).click();
      await bouton(page, jusquA).waitFor();
    };
    noter(mesure, await blocage(page, chercher), 100);
  };

  relais.ia.decouvrir = { decouvertes: SIX_LIVRES.slice(0, 3) };
  await bouton(page, ENTREE).click();
  await passerLesQuestions(page);
  await mesurer('Trouver une lecture (blocage)', 'Proposer trois livres', 'Trois autres');
  await bouton(page, 'Modifier ma recherche').click();
  await bouton(page, /^Trouver une lecture/).click();

  relais.ia.decouvrir = { decouvertes: SIX_LIVRES.slice(3) };
  await ouvrirLeLivre(page, 'Zythum');
  await page
    .getByRole('link', { name: /Ouvrir sa fiche/ })
    .first()
    .click();
  await mesurer('La veine d’un auteur (blocage)', /^Dans la même veine/, /^(Trois autres|Réessayer)$/);
  await page.close();
  relais.fermer();
}
