/** An item of Wikidata, with what the other sites say about it. */
export interface Element {
  qid: string;
  /** Alone, the French one; otherwise by language, "mul" among them. */
  nom?: string | Record<string, string>;
  alias?: string[];
  description?: string;
  /** By property. A value is an identifier, a web address, `INCONNU`, a day with its time, or a plain text. */
  faits?: Record<string, string | string[]>;
  /** As precise as they are written: "1325", "1890-12", "1821-12-12". Several rank alike. */
  naissance?: string | string[];
  deces?: string;
  /** A day of birth that is still noted, and no longer believed. */
  naissanceDementie?: string;
  prix?: { qid: string; annee?: number; pour?: string }[];
  /** How many sites tell of it. */
  langues?: number;
  /** Of the French article, whose title is the name. */
  introduction?: string;
  /** Their lines in the lists of the births of their day. */
  lignes?: { fr?: string; en?: string };
}

/** A value that is known to be unknown. */
export const INCONNU = 'http://www.wikidata.org/.well-known/genid/0f3c9a7be1d2';

export const imageDeCommons = (fichier: string) =>
  `http://commons.wikimedia.org/wiki/Special:FilePath/${encodeURIComponent(fichier)}`;

export const premierJanvier = (annee: number) => `${annee}-01-01T00:00:00Z`;

export function nomsDe({ nom = {} }: Element): Record<string, string> {
  return typeof nom === 'string' ? { fr: nom } : nom;
}

/** The name that a French reader is shown. */
export function nomDe(element: Element): string | undefined {
  const { fr, mul, en } = nomsDe(element);
  return fr ?? mul ?? en;
}

function terme(valeur: string): string {
  if (/^Q\d+$/.test(valeur)) return `wd:${valeur}`;
  if (/^https?:/.test(valeur)) return `<${valeur}>`;
  return JSON.stringify(valeur) + (/T00:00:00Z$/.test(valeur) ? '^^xsd:dateTime' : '');
}

/** The service knows no month 0: it writes the first of January, and keeps the precision apart. */
function dater(propriete: string, date: string, crue = true): string[] {
  const [, annee, mois, jour] = /^(-?\d{4})(?:-(\d\d))?(?:-(\d\d))?$/.exec(date)!;
  const instant = terme(`${annee}-${mois ?? '01'}-${jour ?? '01'}T00:00:00Z`);
  const precision = 9 + Number(Boolean(mois)) + Number(Boolean(jour));
  const valeur = `psv:${propriete} [ wikibase:timeValue ${instant} ; wikibase:timePrecision ${precision} ]`;
  if (!crue) return [`p:${propriete} [ ps:${propriete} ${instant} ; ${valeur} ]`];
  return [
    `wdt:${propriete} ${instant}`,
    `p:${propriete} [ a wikibase:BestRank ; ps:${propriete} ${instant} ; ${valeur} ]`,
  ];
}

export function enTurtle(element: Element): string {
  const { qid, description, faits = {}, naissance = [], deces, naissanceDementie, prix = [], langues = 1 } = element;
  const dits = [
    `wikibase:sitelinks ${langues}`,
    ...Object.entries(nomsDe(element)).map(([langue, nom]) => `rdfs:label ${JSON.stringify(nom)}@${langue}`),
    ...(description ? [`schema:description ${JSON.stringify(description)}@fr`] : []),
    ...Object.entries(faits).map(([propriete, valeurs]) => `wdt:${propriete} ${[valeurs].flat().map(terme)}`),
    ...[naissance].flat().flatMap((date) => dater('P569', date)),
    ...(naissanceDementie ? dater('P569', naissanceDementie, false) : []),
    ...(deces ? dater('P570', deces) : []),
    ...prix.flatMap(({ qid: recu, annee, pour }) => [
      `wdt:P166 wd:${recu}`,
      `p:P166 [ ps:P166 wd:${recu} ${annee ? `; pq:P585 ${terme(premierJanvier(annee))}` : ''} ${pour ? `; pq:P1686 wd:${pour}` : ''} ]`,
    ]),
  ];
  const articles = element.introduction === undefined ? [] : ['fr', 'en'];
  return [
    `wd:${qid} ${dits.join(' ; ')} .`,
    ...articles.map(
      (langue) => `[] schema:about wd:${qid} ; schema:isPartOf <https://${langue}.wikipedia.org/> ;
        schema:name ${JSON.stringify(langue === 'fr' ? nomDe(element) : `${nomDe(element)} (writer)`)}@${langue} .`,
    ),
  ].join('\n');
}
