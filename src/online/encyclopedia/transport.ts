import { demander, type Reponse } from '../../phone/online/http';
import { pourUnSitePublic } from '../../phone/online/public-sites';
import { objetDuJson } from '../../store/rules/json';
import { dansLAdresse } from '../../store/rules/texts';
import type { Journal } from '../catalogues/request';

export const HOTES = {
  requetes: 'https://query.wikidata.org',
  wikidata: 'https://www.wikidata.org',
  wikipedia: { fr: 'https://fr.wikipedia.org', en: 'https://en.wikipedia.org' },
  commons: 'https://commons.wikimedia.org',
} as const;

export const SOURCE = 'Wikidata';

/** In pixels. */
export const LARGEUR_DU_LOGO = 256;

/** The encyclopedias refuse a program without a name: this one serves where the build gives none. */
const NOM_DU_PROGRAMME = 'Lectaro/1.0 (application personnelle de bibliotheque)';

const DELAIS = { court: 15_000, long: 25_000 } as const;

const FORMATS = { lignes: 'application/sparql-results+json', json: 'application/json' } as const;

/** A body that was read; null when no answer came, which is not the same as finding nothing. */
export type Corps = Record<string, unknown> | null;

/** In milliseconds. The sites count by the minute: that is how long to wait when they don't say. */
const PATIENCE = { auMoins: 1000, sansDuree: 60_000, auPlus: 3_600_000 } as const;

/** How long a site asks to be left alone; null for any other answer, or none. */
function attenteDemandee(reponse: Reponse): number | null {
  if (!('statut' in reponse) || (reponse.statut !== 429 && reponse.statut !== 503)) return null;
  const attente = reponse.patience ?? (reponse.statut === 429 ? PATIENCE.sansDuree : null);
  return attente === null ? null : Math.min(PATIENCE.auPlus, Math.max(PATIENCE.auMoins, attente));
}

async function envoyer(
  adresse: string,
  delai: number,
  format: string,
  journal: Journal,
  aSonTour = false,
): Promise<Corps> {
  const envoi = pourUnSitePublic(adresse, { 'User-Agent': NOM_DU_PROGRAMME, Accept: format });
  const essayer = () => demander(envoi.adresse, { delai, entetes: envoi.entetes });
  let reponse = await essayer();
  for (let attente = attenteDemandee(reponse); aSonTour && attente !== null; attente = attenteDemandee(reponse)) {
    const duree = attente;
    await new Promise((suite) => setTimeout(suite, duree));
    reponse = await essayer();
  }
  const statut = 'statut' in reponse ? reponse.statut : 0;
  const reussie = statut >= 200 && statut <= 299;
  const texte = reussie && 'texte' in reponse ? reponse.texte : null;
  journal?.push({ adresse, code: reussie && texte === null ? 0 : statut, texte });
  const corps = objetDuJson(texte);
  // A site that is overloaded says so under a good status.
  return corps && 'error' in corps ? null : corps;
}

export function demanderVite(adresse: string, journal: Journal = null): Promise<Corps> {
  return envoyer(adresse, DELAIS.court, FORMATS.lignes, journal);
}

export function demanderPatiemment(adresse: string, format: string = FORMATS.json): Promise<Corps> {
  return envoyer(adresse, DELAIS.long, format, null);
}

function adresseDeLaRequete(requete: string): string {
  return `${HOTES.requetes}/sparql?format=json&query=${dansLAdresse(requete)}`;
}

/** A query of Wikidata about a few items. An empty one is not sent. */
export async function interrogerVite(requete: string, journal: Journal = null): Promise<Corps> {
  return requete === '' ? null : demanderVite(adresseDeLaRequete(requete), journal);
}

/** For work that no reader waits for: a site that asks to be left alone for a while is asked again after it. */
export function demanderASonTour(adresse: string): Promise<Corps> {
  return envoyer(adresse, DELAIS.court, FORMATS.lignes, null, true);
}

export async function interrogerASonTour(requete: string): Promise<Corps> {
  return requete === '' ? null : demanderASonTour(adresseDeLaRequete(requete));
}

/** A query that may keep the service busy. */
export async function interrogerPatiemment(requete: string): Promise<Corps> {
  return requete === '' ? null : demanderPatiemment(adresseDeLaRequete(requete), FORMATS.lignes);
}

/** Looks for items by their names and aliases. */
export function adresseDeLaRecherche(texte: string, auPlus: number): string {
  const cles = `search=${dansLAdresse(texte)}&language=fr&uselang=fr&limit=${auPlus}&type=item`;
  return `${HOTES.wikidata}/w/api.php?action=wbsearchentities&format=json&origin=*&${cles}`;
}
