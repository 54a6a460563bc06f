import { qidsValides } from '../rules/encyclopedia';
import { HOTES } from './transport';

/** Makes a variable run over these items; empty when none of them is an identifier. */
export function parmi(variable: string, qids: readonly unknown[]): string {
  const items = qidsValides(qids).map((qid) => `wd:${qid}`);
  return items.length === 0 ? '' : `VALUES ?${variable} { ${items.join(' ')} }`;
}

/** A text from outside, without what could end it early. */
export function enChaine(texte: string): string {
  return `"${texte.replace(/["\\\p{Cc}]/gu, '')}"`;
}

export function estUnePersonne(sujet: string): string {
  return `?${sujet} wdt:P31 wd:Q5 .`;
}

export function libelleEn(langue: string, sujet: string, variable: string): string {
  return `OPTIONAL { ?${sujet} rdfs:label ?${variable} FILTER(LANG(?${variable}) = "${langue}") }`;
}

/**
 * The French name of an item, if it has one. A name that many languages write alike is often filed once, under "mul".
 * The subject must be bound by then: otherwise it stands for every item there is.
 */
export function enFrancais(sujet: string, variable: string): string {
  return `${libelleEn('fr', sujet, `${variable}_fr`)} ${libelleEn('mul', sujet, `${variable}_mul`)}
    BIND(COALESCE(?${variable}_fr, ?${variable}_mul) AS ?${variable})`;
}

/** The date that ranks best, and how much of it is known. */
export function dateDe(sujet: string, propriete: string, date: string, precision: string): string {
  return `?${sujet} p:${propriete} ?${date}_dite . ?${date}_dite a wikibase:BestRank ; psv:${propriete} ?${date}_valeur .
    ?${date}_valeur wikibase:timeValue ?${date} ; wikibase:timePrecision ?${precision} .`;
}

/** The title of the French article about an item, if there is one. */
export function articleSur(sujet: string, variable: string): string {
  return `OPTIONAL { ?page schema:about ?${sujet} ; schema:isPartOf <${HOTES.wikipedia.fr}/> ; schema:name ?${variable} }`;
}

/** The works that `selection` binds to `oeuvre`, each with its French title and the year in which it first came out. */
export function requeteDesOeuvres(selection: string): string {
  return `SELECT ?oeuvre ?titre (MIN(YEAR(?parution)) AS ?annee) WHERE {
    ${selection}
    ${enFrancais('oeuvre', 'titre')}
    OPTIONAL { ?oeuvre wdt:P577 ?parution FILTER(isLiteral(?parution)) }
    FILTER(BOUND(?titre))
  } GROUP BY ?oeuvre ?titre`;
}
