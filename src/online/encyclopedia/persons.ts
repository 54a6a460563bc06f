import { texteDuJson } from '../../store/rules/json';
import { dansLAdresse, net } from '../../store/rules/texts';
import { type Journal, journalDe, type Options } from '../catalogues/request';
import {
  dateWikidata,
  ecrituresDeLIsni,
  enHttps,
  genreDeWikidata,
  memePersonne,
  numeroBnfComplet,
  PRECISIONS,
  SIGNES_D_UN_NOM,
} from '../rules/encyclopedia';
import { auBoutDe, homonymesDeLaRecherche, type LigneDeReponse, lignesDe, premierePage } from './answers';
import { articleSur, dateDe, enChaine, estUnePersonne, parmi } from './query-pieces';
import { adresseDeLaRecherche, demanderVite, HOTES, interrogerVite, SOURCE } from './transport';

export interface PersonneWikidata {
  identifiant: string;
  nomAffichage: string;
  description: string;
  dateNaissance: string;
  dateDeces: string;
  lieuNaissance: string;
  lieuDeces: string;
  /** The title of the French article. */
  articleFr: string;
  genrePersonne: string;
  nationalite: string;
  metiers: string;
  nomOrigine: string;
  portrait: string;
  source: string;
  /** The introduction of that article, when it could be read. */
  biographie?: string;
}

/** The ISNI, and the number in the authority file of the BnF. */
type Propriete = 'P213' | 'P268';

type Issue = { voie?: Propriete | 'nom' } & (
  | { etat: 'trouve'; personne: PersonneWikidata }
  | { etat: 'inconnu' | 'nom-different' | 'hors-reseau' | 'sans-identifiant'; personne: null }
);

export type ReponseDeLaPersonne = Issue & { journal: Journal };

// ---------------------------------------------------------------------------
// The query
// ---------------------------------------------------------------------------

const FAITS = `?e ?eLabel ?eDescription ?naissance ?precisionNaissance ?mort ?precisionMort ?image ?natif
  ?lieuNaissanceLabel ?lieuMortLabel ?articleFr`;

/**
 * All that is asked about the persons whom `selection` binds to `e`. The label service guesses no name inside an
 * aggregate, and none at all once one is spelt out: hence all six.
 */
function requeteDesPersonnes(selection: string): string {
  return `SELECT ${FAITS}
    (GROUP_CONCAT(DISTINCT ?paysLabel; separator=", ") AS ?nationalites)
    (GROUP_CONCAT(DISTINCT ?metierLabel; separator=", ") AS ?metiers)
    (GROUP_CONCAT(DISTINCT STR(?genre); separator=",") AS ?genres)
  WHERE {
    ${selection}
    OPTIONAL { ${dateDe('e', 'P569', 'naissance', 'precisionNaissance')} }
    OPTIONAL { ${dateDe('e', 'P570', 'mort', 'precisionMort')} }
    OPTIONAL { ?e wdt:P18 ?image }
    OPTIONAL { ?e wdt:P1559 ?natif }
    OPTIONAL { ?e wdt:P19 ?lieuNaissance }
    OPTIONAL { ?e wdt:P20 ?lieuMort }
    OPTIONAL { ?e wdt:P27 ?pays }
    OPTIONAL { ?e wdt:P106 ?metier }
    OPTIONAL { ?e wdt:P21 ?genre }
    ${articleSur('e', 'articleFr')}
    SERVICE wikibase:label {
      bd:serviceParam wikibase:language "fr,mul,en" .
      ?e rdfs:label ?eLabel . ?e schema:description ?eDescription .
      ?lieuNaissance rdfs:label ?lieuNaissanceLabel . ?lieuMort rdfs:label ?lieuMortLabel .
      ?pays rdfs:label ?paysLabel . ?metier rdfs:label ?metierLabel .
    }
  } GROUP BY ${FAITS}`;
}

export function requetePersonne(propriete: Propriete, valeur: string): string {
  const ecritures = propriete === 'P213' ? ecrituresDeLIsni(valeur) : [numeroBnfComplet(valeur)];
  return requeteDesPersonnes(`VALUES ?numero { ${ecritures.map(enChaine).join(' ')} } ?e wdt:${propriete} ?numero .`);
}

/** Those of these items that are human; empty when none is an identifier. */
export function requeteDesPersonnesParmi(qids: readonly string[]): string {
  const items = parmi('e', qids);
  return items && requeteDesPersonnes(`${items} ${estUnePersonne('e')}`);
}

export function requetePersonneParId(qid: string): string {
  return requeteDesPersonnesParmi([qid]);
}

export function personneDeLaLigne(ligne: LigneDeReponse): PersonneWikidata {
  const date = (valeur: string, precision: string) =>
    dateWikidata(ligne.valeur(valeur), Number(ligne.valeur(precision) || PRECISIONS.jour));
  return {
    identifiant: ligne.qid('e'),
    nomAffichage: ligne.libelle('eLabel'),
    description: ligne.valeur('eDescription'),
    dateNaissance: date('naissance', 'precisionNaissance'),
    dateDeces: date('mort', 'precisionMort'),
    lieuNaissance: ligne.libelle('lieuNaissanceLabel'),
    lieuDeces: ligne.libelle('lieuMortLabel'),
    articleFr: ligne.valeur('articleFr'),
    genrePersonne: genreDeWikidata(ligne.valeur('genres')),
    nationalite: ligne.libelles('nationalites', ', ').join(', '),
    metiers: ligne.libelles('metiers', ', ').join(', '),
    nomOrigine: ligne.valeur('natif'),
    portrait: enHttps(ligne.valeur('image')),
    source: SOURCE,
  };
}

/** The person of the first row, unless they bear quite another name. */
export function traduireReponse(reponse: unknown, nomAttendu = ''): PersonneWikidata | null {
  const [ligne] = lignesDe(reponse);
  const personne = ligne ? personneDeLaLigne(ligne) : null;
  return personne && (nomAttendu === '' || memePersonne(nomAttendu, personne.nomAffichage)) ? personne : null;
}

// ---------------------------------------------------------------------------
// The introduction of the article
// ---------------------------------------------------------------------------

export function adresseDeLaBiographie(titre: string): string {
  const cles = 'action=query&format=json&origin=*&prop=extracts&exintro=1&explaintext=1&redirects=1';
  return titre && `${HOTES.wikipedia.fr}/w/api.php?${cles}&titles=${dansLAdresse(titre)}`;
}

export function extraitDeLaReponse(reponse: unknown): string {
  return texteDuJson(auBoutDe(premierePage(reponse), 'extract'));
}

/** A person whose article can't be read is found all the same. */
export async function avecSaBiographie(personne: PersonneWikidata, journal: Journal = null): Promise<PersonneWikidata> {
  const adresse = adresseDeLaBiographie(personne.articleFr);
  const biographie = adresse && extraitDeLaReponse(await demanderVite(adresse, journal));
  return biographie ? { ...personne, biographie } : personne;
}

// ---------------------------------------------------------------------------
// The search
// ---------------------------------------------------------------------------

const RESULTATS_PAR_NOM = 5;

async function reconnaitre(reponse: unknown, nom: string, voie: Issue['voie'], journal: Journal): Promise<Issue> {
  const personne = traduireReponse(reponse, nom);
  if (!personne) return { etat: 'nom-different', personne: null, voie };
  return { etat: 'trouve', personne: await avecSaBiographie(personne, journal), voie };
}

/** Of two namesakes, neither is taken. */
async function chercherParLeNom(nom: string, journal: Journal): Promise<Issue> {
  if (nom === '') return { etat: 'sans-identifiant', personne: null };
  const inconnu: Issue = { etat: 'inconnu', personne: null, voie: 'nom' };
  if (nom.length < SIGNES_D_UN_NOM) return inconnu;
  const recherche = await demanderVite(adresseDeLaRecherche(nom, RESULTATS_PAR_NOM), journal);
  if (!recherche) return { etat: 'hors-reseau', personne: null, voie: 'nom' };
  const [qid, ...autres] = homonymesDeLaRecherche(recherche, nom);
  if (!qid || autres.length > 0) return inconnu;
  const reponse = await interrogerVite(requetePersonneParId(qid), journal);
  return reponse ? reconnaitre(reponse, nom, 'nom', journal) : { etat: 'hors-reseau', personne: null };
}

/** An identifier that gets no answer leaves the next one to try; one that names somebody else ends the search. */
async function chercherParLesNumeros(numeros: [Propriete, string][], nom: string, journal: Journal): Promise<Issue> {
  let repondu = false;
  for (const [propriete, numero] of numeros) {
    const reponse = await interrogerVite(requetePersonne(propriete, numero), journal);
    repondu ||= reponse !== null;
    if (lignesDe(reponse).length > 0) return reconnaitre(reponse, nom, propriete, journal);
  }
  return { etat: repondu ? 'inconnu' : 'hors-reseau', personne: null };
}

export async function chercherPersonne(
  { isni, numeroBnf, nomAttendu }: { [cle in 'isni' | 'numeroBnf' | 'nomAttendu']?: string | null },
  options: Options = {},
): Promise<ReponseDeLaPersonne> {
  const journal = journalDe(options);
  const tous: [Propriete, string][] = [
    ['P213', net(isni)],
    ['P268', net(numeroBnf)],
  ];
  const numeros = tous.filter(([, numero]) => numero !== '');
  const nom = net(nomAttendu);
  const issue = await (numeros.length > 0
    ? chercherParLesNumeros(numeros, nom, journal)
    : chercherParLeNom(nom, journal));
  return { ...issue, journal };
}
