import type { BrowserContext } from '@playwright/test';
import type { Reponses } from '../../src/phone/bench';
import { couverture, type Envoi } from '../catalogue-answers';
import { compteur, ditOuEcrire, nomDeBibliotheque } from '../pace';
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

/** For each program: few requests without an address to write to. */
const CADENCES = {
  anonyme: { parMinute: 10, enReserve: 10 },
  nommee: { parMinute: 200, enReserve: 200 },
};

const SANS_NOM: Envoi = { statut: 403, type: 'text/plain', corps: 'Please set a user-agent.' };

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

  const compteurs = { anonyme: compteur(CADENCES.anonyme), nommee: compteur(CADENCES.nommee) };

  /** What a program gets that calls itself so. */
  async function envoyerA(
    nom: string | null | undefined,
    adresse: string,
  ): Promise<(Envoi & { attente?: number }) | null> {
    if (nomDeBibliotheque(nom)) return SANS_NOM;
    const attente = compteurs[ditOuEcrire(nom) ? 'nommee' : 'anonyme']();
    if (attente > 0) {
      banc.demandes.push(decodeURIComponent(adresse));
      return { statut: 429, type: 'text/plain', corps: 'Too many requests.', attente };
    }
    return adresse.includes('Special:FilePath/') ? image(adresse) : envoyer(adresse);
  }

  function image(adresse: string): Envoi | null {
    return banc.panne(adresse) ? null : couverture(adresse.length);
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
      const envoi = await envoyerA(entetes?.['User-Agent'], adresse);
      if (!envoi) return { raison: 'reseau' };
      const { statut, corps, attente } = envoi;
      return { statut, adresse, texte: String(corps), ...(attente && { patience: attente * 1000 }) };
    },

    async serveur({ url, headers }) {
      if (!SITES.test(url)) return undefined;
      const envoi = await envoyerA(headers.get('User-Agent'), url);
      if (!envoi) return undefined;
      const { statut, type, corps, attente } = envoi;
      const entetes = { 'content-type': type, ...(attente && { 'retry-after': String(attente) }) };
      return new Response(new Uint8Array(Buffer.from(corps)), { status: statut, headers: entetes });
    },

    async brancher(contexte) {
      await contexte.route(SITES, async (route) => {
        const adresse = route.request().url();
        // A page may read what the sites' own interface answers only when it says that it is anonymous.
        const lisible = !adresse.includes('/w/api.php') || adresse.includes('origin=*');
        const envoi = adresse.includes('Special:FilePath/') ? image(adresse) : lisible && (await envoyer(adresse));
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
