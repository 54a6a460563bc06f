import { ecrireReglage, lireReglage } from '../../store/database/setting-rows';
import { auteursReliesSansGenre, enrichirAuteur } from '../../store/people/persons';
import { chargerMaison, maisonsJamaisDemandees, noterLaMaisonDeWikidata } from '../../store/people/publishers';
import { jourLocal } from '../../store/rules/dates';
import { chercherLaMaison } from './publishers';
import { demanderLesGenres } from './works-and-genders';

/** Milliseconds. */
export const ATTENTE_AVANT_LES_PASSES = 20_000;
export const PAUSE_ENTRE_DEUX_MAISONS = 2000;

/** The day on which the genders were asked for. */
export const REGLAGE_DES_GENRES = 'genresDeWikidataLe';

/** The identifiers travel in the address, and the service refuses one of more than some 8,000 characters. */
const PERSONNES_PAR_DEMANDE = 300;

/** Once for the whole library: whoever is linked later gets their gender with the rest. Answers how many got one. */
export async function passeDesGenres(): Promise<number> {
  if (lireReglage(REGLAGE_DES_GENRES, '').trim() !== '') return 0;
  const personnes = auteursReliesSansGenre();
  let completees = 0;
  for (let debut = 0; debut < personnes.length; debut += PERSONNES_PAR_DEMANDE) {
    const lot = personnes.slice(debut, debut + PERSONNES_PAR_DEMANDE);
    const genres = await demanderLesGenres(lot.map(({ wikidata }) => wikidata));
    if (!genres) return completees;
    for (const { id, wikidata } of lot) {
      const resultat = enrichirAuteur(id, { genrePersonne: genres[wikidata.trim()] });
      if (resultat.ok && resultat.remplies.length > 0) completees += 1;
    }
  }
  ecrireReglage(REGLAGE_DES_GENRES, jourLocal());
  return completees;
}

/** Each publisher is asked about once, known or not. Answers how many gained a fact. */
export async function passeDesMaisons({ attente = PAUSE_ENTRE_DEUX_MAISONS } = {}): Promise<number> {
  let completees = 0;
  for (const { id, nom } of maisonsJamaisDemandees()) {
    const { etat, maison } = await chercherLaMaison(nom);
    if (etat === 'hors-reseau') break;
    // A publisher that was renamed meanwhile waits for the next pass: this answer is about another name.
    if (chargerMaison(id)?.nom === nom) {
      const resultat = noterLaMaisonDeWikidata(id, maison);
      if (resultat.ok && resultat.remplies.length > 0) completees += 1;
    }
    await new Promise((suite) => setTimeout(suite, attente));
  }
  return completees;
}

/** Nobody asked for this work, so nobody is told when it fails. Answers how many records it completed. */
export async function lesPassesDeWikidata(): Promise<number> {
  const personnes = await passeDesGenres().catch(() => 0);
  return personnes + (await passeDesMaisons().catch(() => 0));
}
