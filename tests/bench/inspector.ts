import type { Page } from '@playwright/test';
import { appliSur } from '../app';
import { bouton } from '../controls';
import { ouvrirLesReglages, revenir } from '../settings';

interface Mesures {
  noter: (mesure: string, ms: number, auPlus: number) => void;
  jusquALImage: (page: Page, agir: () => Promise<void>) => Promise<number>;
}

/** The widget's page and the inspector, with 10,000 books. */
export async function mesurerLAtelier(page: Page, { noter, jusquALImage }: Mesures): Promise<void> {
  const toucher = (nom: string | RegExp) => jusquALImage(page, () => bouton(page, nom).click());
  await appliSur(page).ouvrir({ bibliotheque: 'dix-mille-livres' });
  await ouvrirLesReglages(page);
  noter('Ouvrir « Sur ton téléphone »', await toucher(/^Sur ton téléphone/), 200);
  noter('Changer ce que montre le widget', await jusquALImage(page, () => page.getByRole('radio').nth(1).click()), 100);
  await revenir(page);
  await bouton(page, /^À propos de Pagelin/).click();
  noter('Ouvrir l’atelier', await toucher('L’atelier'), 300);
  noter('Y changer de table', await toucher('editions'), 200);
  noter('Y grouper par éditeur', await toucher('Éditeur'), 200);
  await page.close();
}
