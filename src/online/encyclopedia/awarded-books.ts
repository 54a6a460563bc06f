import { comparerEnFrancais } from '../../store/rules/collation';
import { net, surUneLigne } from '../../store/rules/texts';
import { lignesDe } from './answers';
import { enFrancais, estUnePersonne, parmi } from './query-pieces';
import { interrogerPatiemment } from './transport';

export interface LivrePrime {
  /** Of the work. */
  qid: string;
  titre: string;
  auteur: string;
  prix: string;
  /** Of the award. */
  annee: number;
}

/** The best first. */
type Prix = readonly { qid: string; nom: string }[];

/** An award is noted now on the book, now on its author. */
type Laureats = 'oeuvres' | 'personnes';

export function requetesDesLivresPrimes(
  prix: Prix,
  depuis: number,
  jusqua: number | null = null,
): Record<Laureats, string> | null {
  const lesPrix = parmi(
    'prix',
    prix.map(({ qid }) => qid),
  );
  if (lesPrix === '' || !Number.isInteger(depuis) || (jusqua !== null && !Number.isInteger(jusqua))) return null;
  const remisA = (laureat: string) => `SELECT ?oeuvre ?prix ?annee ?titre ?nom WHERE {
    ${lesPrix} ?remise ps:P166 ?prix ; pq:P585 ?date . ?${laureat} p:P166 ?remise .
    BIND(YEAR(?date) AS ?annee)
    FILTER(?annee >= ${depuis}${jusqua === null ? '' : ` && ?annee <= ${jusqua}`})`;
  return {
    oeuvres: `${remisA('oeuvre')}
      FILTER NOT EXISTS { ${estUnePersonne('oeuvre')} }
      ${enFrancais('oeuvre', 'titre')}
      OPTIONAL { ?oeuvre wdt:P50 ?auteur . ${enFrancais('auteur', 'nom')} }
    }`,
    personnes: `${remisA('auteur')}
      ${estUnePersonne('auteur')}
      ${enFrancais('auteur', 'nom')}
      OPTIONAL { ?remise pq:P1686 ?oeuvre . ${enFrancais('oeuvre', 'titre')} }
    }`,
  };
}

/** Each work once, under its latest and best award; the latest first. */
export function livresPrimesDeLaReponse(
  { oeuvres, personnes }: Record<Laureats, unknown>,
  prix: Prix,
  depuis: number,
  jusqua: number | null = null,
): LivrePrime[] {
  type Classe = Omit<LivrePrime, 'prix'> & { rang: number };
  const parMerite = (a: Classe, b: Classe) => b.annee - a.annee || a.rang - b.rang;
  const livres = new Map<string, Classe>();
  for (const ligne of [...lignesDe(oeuvres), ...lignesDe(personnes)]) {
    const livre: Classe = {
      qid: ligne.qid('oeuvre'),
      titre: surUneLigne(ligne.libelle('titre')),
      auteur: surUneLigne(ligne.libelle('nom')),
      annee: Number.parseFloat(ligne.valeur('annee')),
      rang: prix.findIndex(({ qid }) => net(qid) === ligne.qid('prix')),
    };
    const aTemps = Number.isInteger(livre.annee) && livre.annee >= depuis && livre.annee <= (jusqua ?? livre.annee);
    if (!livre.qid || !livre.titre || !livre.auteur || livre.rang < 0 || !aTemps) continue;
    const connu = livres.get(livre.qid);
    if (!connu || parMerite(livre, connu) < 0) livres.set(livre.qid, livre);
  }
  return [...livres.values()]
    .sort((a, b) => parMerite(a, b) || comparerEnFrancais(a.titre, b.titre))
    .map(({ rang, ...livre }) => ({ ...livre, prix: net(prix[rang]!.nom) }));
}

/** The books that won one of these prizes in those years, both included. Null when no answer came. */
export async function demanderLesLivresPrimes(
  prix: Prix,
  depuis: number,
  jusqua: number | null = null,
): Promise<LivrePrime[] | null> {
  const requetes = requetesDesLivresPrimes(prix, depuis, jusqua);
  if (!requetes) return [];
  const [oeuvres, personnes] = await Promise.all([requetes.oeuvres, requetes.personnes].map(interrogerPatiemment));
  return oeuvres || personnes ? livresPrimesDeLaReponse({ oeuvres, personnes }, prix, depuis, jusqua) : null;
}
