import type { Locator, Page } from '@playwright/test';
import { appliSur } from '../app';
import { bouton, lienDeLaMaison, ouvrirLeLivre } from '../controls';

const premiers = (combien: number) => `SELECT id FROM livres ORDER BY id LIMIT ${combien}`;
const LA_PREMIERE = `(SELECT auteurId FROM livre_auteur WHERE livreId = (${premiers(1)}) ORDER BY ordre LIMIT 1)`;

const PROLIFIQUES = `
  UPDATE auteurs SET nomAffichage = 'Anne Féconde' WHERE id = ${LA_PREMIERE};
  INSERT OR IGNORE INTO livre_auteur (livreId, auteurId, role, ordre)
    SELECT id, ${LA_PREMIERE}, 'Auteur', 9 FROM (${premiers(300)});
  INSERT INTO editeurs (id, nom, nomNormalise) VALUES ('M-grande', 'La Grande', 'lagrande');
  UPDATE editions SET editeurId = 'M-grande', collection = 'Tout' WHERE livreId IN (${premiers(2000)});
  UPDATE livres SET titre = 'Zythum', recherche = 'zythum' WHERE id = (${premiers(1)});`;

/** The pages of an author of 300 books, and of a publisher and a collection of 2,000. */
export async function mesurerLesFiches(
  page: Page,
  jusquALImage: (page: Page, agir: () => Promise<void>) => Promise<number>,
  noter: (mesure: string, ms: number, auPlus: number) => void,
) {
  await appliSur(page).ouvrir({ bibliotheque: 'dix-mille-livres', retouche: PROLIFIQUES });
  await ouvrirLeLivre(page, 'Zythum');
  const toucher = async (mesure: string, cible: Locator) =>
    noter(mesure, await jusquALImage(page, () => cible.click()), 200);

  await toucher('Ouvrir une autrice de 300 livres', page.getByRole('link', { name: /^Anne Féconde/ }));
  await toucher('Afficher tous ses livres', bouton(page, /^Afficher les \d+ autres livres/).first());
  await bouton(page, /Fiche livre/).click();
  await toucher('Ouvrir une maison de 2 000 livres', await lienDeLaMaison(page, 'La Grande'));
  await toucher('Ouvrir une collection de 2 000 livres', bouton(page, /^Tout, /));
  await page.close();
}
