import type { Page } from '@playwright/test';
import { seConnecter } from '../account';
import { appliSur } from '../app';
import { bouton } from '../controls';
import { brancherLeRelais, RelaisDuBanc } from '../relay';

type Noter = (mesure: string, ms: number, auPlus: number) => void;

const PATIENCE = { timeout: 300_000 };

/** 10,000 books go online from one phone, and come back on another. */
export async function mesurerLaSauvegarde(unTelephone: () => Promise<Page>, noter: Noter): Promise<void> {
  const relais = new RelaisDuBanc();
  const ancien = await unTelephone();
  await brancherLeRelais(ancien, relais);
  await appliSur(ancien).ouvrir({
    bibliotheque: 'dix-mille-livres',
    retouche: "DELETE FROM reglages WHERE cle = 'ecranPrenomVu'",
  });
  await bouton(ancien, 'Créer ma bibliothèque').click();
  const debut = relais.retenir('/sauvegarde/commencer');
  await seConnecter(ancien, relais);
  await debut.arrivee;
  const blocages = await ancien.evaluateHandle(() => {
    const blocages = [0];
    new PerformanceObserver((taches) => {
      for (const { duration } of taches.getEntries()) blocages.push(duration);
    }).observe({ type: 'longtask' });
    return blocages;
  });
  const depart = performance.now();
  debut.lacher();
  await ancien.getByText(/^\d+ livres sur \d+$/).waitFor(PATIENCE);
  await ancien.getByText('Ta bibliothèque est à l’abri').waitFor(PATIENCE);
  noter('Sauvegarder 10 000 livres en ligne', performance.now() - depart, 30_000);
  noter('Les sauvegarder, le plus long blocage', Math.max(...(await blocages.jsonValue())), 100);
  await ancien.close();

  const nouveau = await unTelephone();
  await brancherLeRelais(nouveau, relais);
  await appliSur(nouveau).ouvrir({ premierLancement: true });
  await bouton(nouveau, 'Retrouver ma bibliothèque').click();
  await seConnecter(nouveau, relais);
  const retour = performance.now();
  await nouveau.getByText('Les livres', { exact: true }).waitFor(PATIENCE);
  await nouveau.getByText(/ont retrouvé leur place\.$/).waitFor(PATIENCE);
  noter('Les retrouver sur un autre téléphone', performance.now() - retour, 30_000);
  await nouveau.close();
  relais.fermer();
}
