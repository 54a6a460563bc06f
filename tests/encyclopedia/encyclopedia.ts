import type { BrowserContext } from '@playwright/test';
import type { Reponses } from '../../src/phone/bench';
import { couverture, type Envoi } from '../catalogue-answers';
import { type Element, enTurtle } from './items';
import { executer, grapheDe } from './query-service';
import { credit, introduction, naissances, recherche, resume } from './sites';
import { LE_MONDE } from './world';

/** "reseau": no answer. "erreur": status 503. "refus": a good status, and an error in the body. */
export type Panne = 'reseau' | 'erreur' | 'refus';

/** Wikidata, Wikipedia and Commons, for one test. */
export interface EncyclopedieDuBanc {
  /** The addresses asked, decoded, pictures left out, in their order. */
  demandes: string[];
  /** Decides for each decoded address; may change while the test runs. */
  panne: (adresse: string) => Panne | false | undefined;
  ajouter(...elements: Element[]): void;
  /** Holds the answers back until what it gives is called. */
  retenir(): () => void;
  /** For the `http` of a made-up phone, in Node. */
  http: Reponses['http'];
  /** For a phone of the Android journeys. */
  serveur(demande: Request): Promise<Response | undefined>;
  /** Answers the requests of a browser. */
  brancher(contexte: BrowserContext): Promise<void>;
}

const SITES = /^https:\/\/(?:(?:query|www)\.wikidata|(?:fr|en)\.wikipedia|commons\.wikimedia)\.org\//;

const enJson = (corps: object | undefined): Envoi => ({
  statut: corps ? 200 : 404,
  type: 'application/json',
  corps: JSON.stringify(corps ?? { type: 'not_found' }),
});

export function lEncyclopedie(...enPlus: Element[]): EncyclopedieDuBanc {
  const elements = [...LE_MONDE, ...enPlus];
  let graphe: ReturnType<typeof grapheDe> | undefined;
  let retenue: Promise<void> | undefined;

  function repondre({ host, pathname, searchParams: cles }: URL): Envoi {
    if (pathname === '/sparql') {
      graphe ??= grapheDe(elements.map(enTurtle).join('\n'));
      // A text that is no query fails the test, where the true service would only answer 400.
      return { statut: 200, type: 'application/sparql-results+json', corps: executer(graphe, cles.get('query')!) };
    }
    if (cles.get('action') === 'wbsearchentities') return enJson(recherche(elements, cles));
    if (cles.get('prop') === 'extracts') return enJson(introduction(elements, cles.get('titles')!));
    if (cles.get('prop') === 'imageinfo') return enJson(credit(cles.get('titles')!));
    const [, mois, jour] = /^\/api\/rest_v1\/feed\/onthisday\/births\/(\d\d)\/(\d\d)$/.exec(pathname) ?? [];
    if (mois) return enJson(naissances(elements, host.startsWith('fr') ? 'fr' : 'en', `${mois}-${jour}`));
    return enJson(resume(elements, decodeURIComponent(pathname.replace('/api/rest_v1/page/summary/', ''))));
  }

  async function envoyer(adresse: string): Promise<Envoi | null> {
    const lisible = decodeURIComponent(adresse);
    banc.demandes.push(lisible);
    await retenue;
    const panne = banc.panne(lisible);
    if (panne === 'reseau') return null;
    if (panne === 'erreur') return { statut: 503, type: 'text/html', corps: '<h1>Service Unavailable</h1>' };
    return panne ? enJson({ error: { code: 'maxlag', info: 'Waiting for a server' } }) : repondre(new URL(adresse));
  }

  const banc: EncyclopedieDuBanc = {
    demandes: [],
    panne: () => false,

    ajouter(...nouveaux) {
      elements.push(...nouveaux);
      graphe = undefined;
    },

    retenir() {
      let lacher = () => {};
      retenue = new Promise((suite) => {
        lacher = suite;
      });
      return lacher;
    },

    async http(adresse, { entetes }) {
      if (!SITES.test(adresse)) return { raison: 'reseau' };
      if (!entetes?.['User-Agent']) return { statut: 403, adresse, texte: 'Please set a user-agent.' };
      const envoi = await envoyer(adresse);
      return envoi ? { statut: envoi.statut, adresse, texte: String(envoi.corps) } : { raison: 'reseau' };
    },

    async serveur({ url, headers }) {
      const reponse = await banc.http(url, { delai: 0, entetes: { 'User-Agent': headers.get('User-Agent') ?? '' } });
      return 'statut' in reponse ? new Response(reponse.texte, { status: reponse.statut }) : undefined;
    },

    async brancher(contexte) {
      await contexte.route(SITES, async (route) => {
        const adresse = route.request().url();
        const image = adresse.includes('Special:FilePath/') && !banc.panne(adresse);
        // A page may read what the sites' own interface answers only when it says that it is anonymous.
        const lisible = !adresse.includes('/w/api.php') || adresse.includes('origin=*');
        const envoi = image ? couverture(adresse.length) : lisible && (await envoyer(adresse));
        const headers = { 'access-control-allow-origin': '*', 'cache-control': 'no-store' };
        const fin = envoi
          ? route.fulfill({ status: envoi.statut, contentType: envoi.type, body: envoi.corps, headers })
          : route.abort();
        // The page may be closed by now.
        await fin.catch(() => {});
      });
    },
  };
  return banc;
}
