// What Wikidata, Wikipedia and Commons answer, in their own formats.
import { pourChercher } from '../../src/store/rules/search';
import { type Element, nomDe } from './items';
import { ARTISTE_INCONNU, ARTISTES } from './world';

/** A hit found by an alias comes under its own label. */
export function recherche(elements: readonly Element[], cles: URLSearchParams): object {
  const cherche = pourChercher(cles.get('search'));
  const trouves = elements.flatMap((element) => {
    const label = nomDe(element);
    const text = [label, ...(element.alias ?? [])].find((nom) => ` ${pourChercher(nom)}`.includes(` ${cherche}`));
    if (text === undefined) return [];
    const parAlias = text !== label;
    const match = { type: parAlias ? 'alias' : 'label', language: 'fr', text };
    return [{ id: element.qid, title: element.qid, label, match, ...(parAlias && { aliases: [text] }) }];
  });
  return {
    searchinfo: { search: cles.get('search') },
    search: trouves.slice(0, Number(cles.get('limit'))),
    success: 1,
  };
}

function articleDe(elements: readonly Element[], titre: string): Element | undefined {
  return elements.find((element) => element.introduction && nomDe(element) === titre.replaceAll('_', ' '));
}

function unePage(title: string, contenu: object | undefined): object {
  const pages = contenu ? { 48213: { pageid: 48213, title, ...contenu } } : { '-1': { title, missing: '' } };
  return { batchcomplete: '', query: { pages } };
}

export function introduction(elements: readonly Element[], titre: string): object {
  const article = articleDe(elements, titre);
  return unePage(titre, article && { extract: `${article.introduction}\n\n` });
}

export function resume(elements: readonly Element[], titre: string): object | undefined {
  const article = articleDe(elements, titre);
  const page = `https://fr.wikipedia.org/wiki/${encodeURIComponent(titre)}`;
  return article && { title: nomDe(article), extract: article.introduction, content_urls: { desktop: { page } } };
}

export function credit(titre: string): object {
  const extmetadata = {
    Artist: { value: ARTISTES[titre.replace(/^File:/, '')] ?? ARTISTE_INCONNU, source: 'commons-desc-page' },
    LicenseShortName: { value: 'Public domain', source: 'commons-desc-page', hidden: '' },
  };
  return unePage(titre, titre.includes('disparu') ? undefined : { imageinfo: [{ extmetadata }] });
}

/** The lists are long, and mostly about others than writers. */
const LA_FOULE = Array.from({ length: 230 }, (_, rang) => ({
  text: `Athlète numéro ${rang + 1}`,
  year: 1990 - rang * 10,
  pages: [{ wikibase_item: `Q${70_000 + rang}`, extract: 'Il a couru, il a sauté. '.repeat(62) }],
}));

/** `jour` as "03-10". The lists know nothing of precisions: a year alone stands under the first of January. */
export function naissances(elements: readonly Element[], langue: 'fr' | 'en', jour: string): object {
  const entrees = elements.flatMap(({ qid, naissance = [], naissanceDementie, lignes }) => {
    const dates = [naissance, naissanceDementie ?? []]
      .flat()
      .map((date) => (/^\d{4}$/.test(date) ? `${date}-01-01` : date));
    const date = dates.find((autre) => autre.endsWith(`-${jour}`));
    const text = lignes?.[langue];
    // After the person come the pages that their line links to.
    const pages = [{ wikibase_item: qid }, { wikibase_item: 'Q142' }];
    return date && text ? [{ text, year: Number.parseInt(date, 10), pages }] : [];
  });
  return { births: [...LA_FOULE, ...entrees] };
}
