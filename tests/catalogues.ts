import type { BrowserContext } from '@playwright/test';
import { CATALOGUE_DE_LA_BNF } from '../src/adding/rules/catalogue-records';
import type { Reponses } from '../src/phone/bench';
import type { Reponse } from '../src/phone/online/request';
import { type Catalogue, type Envoi, repondre } from './catalogue-answers';

/** How a catalogue is today. */
export interface Humeur {
  /** Milliseconds before it answers. */
  attente?: number;
  /**
   * "muette": no answer at all. "coupee": the connection breaks in the middle. "erreur": status 503.
   * "charabia": a page for humans, with a good status.
   */
  panne?: 'muette' | 'coupee' | 'erreur' | 'charabia';
}

const PAGE_DE_MAINTENANCE = '<!doctype html><title>Maintenance</title><p>Revenez plus tard.';

/** Both catalogues, for one test. */
export interface CataloguesDuBanc {
  /** May change while the test runs. */
  humeurs: Partial<Record<Catalogue, Humeur>>;
  /** The addresses asked, covers left out, in their order. */
  demandes: string[];
  /** The most requests that ever waited at once; in a browser, a silent catalogue keeps them waiting for good. */
  enMemeTempsAuPlus: number;
  /** For the `http` of a made-up phone, in Node. */
  http: Reponses['http'];
  /** Answers the requests of a browser. */
  brancher: (contexte: BrowserContext) => Promise<void>;
}

export function lesCatalogues(humeurs: CataloguesDuBanc['humeurs'] = {}): CataloguesDuBanc {
  let enCours = 0;

  /** The answer, or the way in which there is none. */
  async function envoyer(adresse: string): Promise<Envoi | 'muette' | 'coupee'> {
    const { attente, panne } = banc.humeurs[adresse.startsWith(CATALOGUE_DE_LA_BNF) ? 'bnf' : 'openLibrary'] ?? {};
    banc.demandes.push(adresse);
    enCours += 1;
    banc.enMemeTempsAuPlus = Math.max(banc.enMemeTempsAuPlus, enCours);
    if (attente) await new Promise((suite) => setTimeout(suite, attente));
    if (panne === 'muette' || panne === 'coupee') return panne;
    if (panne) return { statut: panne === 'erreur' ? 503 : 200, type: 'text/html', corps: PAGE_DE_MAINTENANCE };
    return repondre(adresse) ?? { statut: 404, type: 'text/plain', corps: '' };
  }

  const banc: CataloguesDuBanc = {
    humeurs,
    demandes: [],
    enMemeTempsAuPlus: 0,

    async http(adresse, { delai }) {
      const reponse = new Promise<Reponse>((finir) => {
        const minuterie = setTimeout(() => finir({ raison: 'delai' }), delai);
        envoyer(adresse).then((envoi) => {
          if (envoi === 'muette') return;
          clearTimeout(minuterie);
          if (envoi === 'coupee') finir({ statut: 200, adresse, texte: null });
          else finir({ statut: envoi.statut, adresse, texte: String(envoi.corps) });
        });
      });
      return reponse.finally(() => {
        enCours -= 1;
      });
    },

    async brancher(contexte) {
      const headers = { 'access-control-allow-origin': '*', 'cache-control': 'no-store' };
      await contexte.route(/^https:\/\/(?:covers\.openlibrary\.org|catalogue\.bnf\.fr\/couverture)/, (route) => {
        const { statut, type, corps } = repondre(route.request().url())!;
        return route.fulfill({ status: statut, contentType: type, body: corps, headers });
      });
      await contexte.route(/^https:\/\/(?:openlibrary\.org|catalogue\.bnf\.fr\/api)/, async (route) => {
        const envoi = await envoyer(route.request().url());
        // Without an answer, the page's own time limit ends the request.
        if (envoi === 'muette') return;
        enCours -= 1;
        const fin =
          envoi === 'coupee'
            ? route.abort('connectionreset')
            : route.fulfill({ status: envoi.statut, contentType: envoi.type, body: envoi.corps, headers });
        // The page may be closed by now.
        await fin.catch(() => {});
      });
    },
  };
  return banc;
}
