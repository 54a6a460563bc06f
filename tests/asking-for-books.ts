import type { Page } from '@playwright/test';
import { bouton } from './controls';
import type { RelaisDuBanc } from './relay';

const propose = (titre: string, auteur: string, lien: string) => ({ titre, auteur, n: 1, lien, court: '' });

/** Books that the catalogues of the tests have, each of another author. */
export const SIX_LIVRES = [
  propose('La Mer', 'Ana Sol', 'La même attente que dans « Madame Bovary », mais face au large.'),
  propose('Le Phare de Brumeval', 'Jeanne Dupont', 'Une femme seule, une province, et un ennui qui finit par parler.'),
  propose('La Ligne de crête', 'Marie-Anne Lefort', 'Des phrases lentes, sans un mot de trop.'),
  propose('Oiseaux des grèves', 'Paul Martin', 'Le goût du détail.'),
  propose('Jardins de sel', 'Claire Morel', 'Une ironie tendre.'),
  propose('Das stille Haus', 'Greta Holm', 'Une maison qui étouffe.'),
];

export const DECOUVRIR = '/decouvrir';

interface Demande {
  envie: string;
  sorte: string;
  livres: { titre: string; etat: string }[];
  lecteur?: object;
}

/** The requests for books that reached the relay. */
export const demandes = (relais: RelaisDuBanc) =>
  relais.recues.filter(({ chemin }) => chemin === DECOUVRIR).map(({ corps }) => corps as unknown as Demande);

export const dejaProposes = ({ livres }: Demande) =>
  livres.filter(({ etat }) => etat === 'deja-propose').map(({ titre }) => titre);

export const ENTREE = /^Pagelin te propose une lecture/;

/** From the first question to the reader's own words, for one who has finished a book. */
export async function passerLesQuestions(page: Page): Promise<void> {
  for (let carte = 1; carte < 6; carte += 1) {
    await page.getByRole('heading', { name: `Question ${carte} sur 6` }).waitFor();
    await bouton(page, 'Passer').click();
  }
}
