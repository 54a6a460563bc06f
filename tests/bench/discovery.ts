import type { Page } from '@playwright/test';
import { appliSur } from '../app';
import { lesCatalogues } from '../catalogues';
import { bouton } from '../controls';
import { PROPOSITION_DU_JOUR } from '../proposals';
import { brancherLeRelais, RELAIS, RelaisDuBanc } from '../relay';
import { dejaConnectee } from '../session';

interface Mesures {
  noter: (mesure: string, ms: number, auPlus: number) => void;
  jusquALImage: (page: Page, agir: () => Promise<void>) => Promise<number>;
}

/** The proposal of the day for 10,000 books, from the reader's consent to the page of the discovery. */
export async function mesurerLesPropositions(page: Page, { noter, jusquALImage }: Mesures): Promise<void> {
  const relais = new RelaisDuBanc();
  // A title and a number in each reason: all of them are checked against the whole list.
  const lien = 'Comme « La Neige », en 300 pages.';
  const decouvertes = PROPOSITION_DU_JOUR.decouvertes.map((livre) => ({ ...livre, n: 1, lien, court: lien }));
  relais.ia['proposer-du-jour'] = { ...PROPOSITION_DU_JOUR, decouvertes };
  await brancherLeRelais(page, relais);
  await lesCatalogues().brancher(page.context());
  // The backup has its own measure.
  await page.route(`${RELAIS}/sauvegarde/**`, (route) => route.abort());
  await dejaConnectee(page, relais);
  await appliSur(page).ouvrir({ bibliotheque: 'dix-mille-livres' });
  await bouton(page, /^Des lectures choisies pour toi/).click();
  // The covers' tints have begun by then, and the sentence of the day is chosen.
  await page.waitForTimeout(4000);
  const blocages = await page.evaluateHandle(() => {
    const blocages = [0];
    new PerformanceObserver((taches) => {
      for (const { duration } of taches.getEntries()) blocages.push(duration);
    }).observe({ type: 'longtask' });
    return blocages;
  });
  const plusLong = async () => Math.max(0, ...(await blocages.evaluate((durees) => durees.splice(0))));

  const { arrivee, lacher } = relais.retenir('/proposer-du-jour');
  await bouton(page, 'Oui').click();
  await arrivee;
  noter('Préparer la demande du jour, plus long blocage', await plusLong(), 100);
  lacher();
  const carte = bouton(page, /^Au fil de tes livres\. /);
  await carte.waitFor();
  noter('En relire la réponse, plus long blocage', await plusLong(), 100);
  noter('Ouvrir la découverte du jour', await jusquALImage(page, () => carte.click()), 200);
  await page.close();
  relais.fermer();
}
