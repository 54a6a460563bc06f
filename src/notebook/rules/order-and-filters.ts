import { TYPES_CARNET } from '../../store/rules/closed-lists';
import { comparerEnFrancais } from '../../store/rules/collation';
import { lireLaDate, NOMS_DES_MOIS, surDeuxChiffres } from '../../store/rules/dates';
import { cleDeMaison, dansSaSerie } from '../../store/rules/keys';
import type { EntreeDuCarnet, LivreDeLaTrace, TypeDeTrace } from '../../store/rules/records';
import { motsDeLaRecherche, pourChercher, pourComparerALaRecherche, pourYChercher } from '../../store/rules/search';
import { net, premiereEnMajuscule, uneFoisParFiche } from '../../store/rules/texts';
import {
  CARNET_AU_REPOS,
  champsDeLaTrace,
  comparerLesDates,
  type FiltreDuCarnet,
  MOTS_DU_CARNET,
  TRI_CARNET_PAR_DEFAUT,
  TRIS_CARNET,
  TRIS_CARNET_ORDRE,
  type TraceARanger,
  type TriDuCarnet,
  unReglageDuCarnetEstPose,
} from './traces';

export const AFFICHAGES_DU_CARNET = ['date', 'livre'] as const;

export type AffichageDuCarnet = (typeof AFFICHAGES_DU_CARNET)[number];

export const TRIS_PAR_LIVRE: readonly { cle: FiltreDuCarnet['triLivre']; nom: string }[] = [
  { cle: 'derniere', nom: 'Dernière trace' },
  { cle: 'titre', nom: 'Titre' },
  { cle: 'auteur', nom: 'Auteur' },
];

/** Under each book of the view by book, while nothing is filtered. */
export const TRACES_PAR_LIVRE = 5;

export const TRACES_SUR_LA_FICHE = 2;

/** A shorter text filters nothing and proposes nothing. */
export const LETTRES_POUR_CHERCHER = 2;

// ---------------------------------------------------------------------------
// Groups
// ---------------------------------------------------------------------------

export interface GroupeDuCarnet<T extends TraceARanger = EntreeDuCarnet> {
  cle: string;
  titre?: string;
  lignes: T[];
  livre?: LivreDeLaTrace;
  type?: TypeDeTrace;
}

export interface GroupeDUnLivre<T extends TraceARanger = EntreeDuCarnet> extends GroupeDuCarnet<T> {
  titre: string;
  livre: LivreDeLaTrace;
  /** How many traces it has. */
  combien: number;
}

/**
 * The store lists the newest first, and a search makes two such lists of it, which only have to be joined: Hermes takes
 * as long to sort what is nearly in order as anything else.
 */
function parDate<T extends TraceARanger>(traces: readonly T[], sens: -1 | 1): T[] {
  const dates = traces.map(({ dateCreation }) => dateCreation ?? '');
  const vientAvant = (a: number, b: number) =>
    dates[a] === dates[b] ? traces[a]!.id > traces[b]!.id : dates[a]! > dates[b]!;
  /** The place where another list begins. */
  const coupureApres = (debut: number) => {
    let place = debut + 1;
    while (place < traces.length && !vientAvant(place, place - 1)) place += 1;
    return place;
  };

  const coupure = coupureApres(0);
  if (coupureApres(coupure) < traces.length) return [...traces].sort((a, b) => sens * comparerLesDates(a, b));
  const rangees = coupure < traces.length ? [] : [...traces];
  for (let a = 0, b = coupure; rangees.length < traces.length; ) {
    const laPremiere = b === traces.length || (a < coupure && vientAvant(a, b));
    rangees.push(traces[laPremiere ? a++ : b++]!);
  }
  return sens === -1 ? rangees : rangees.reverse();
}

function laDerniere<T extends TraceARanger>(traces: readonly T[]): T {
  return traces.reduce((derniere, trace) => (comparerLesDates(derniere, trace) < 0 ? trace : derniere));
}

const grouper = uneFoisParFiche((traces: readonly TraceARanger[]) => {
  const tracesDe = new Map<string, TraceARanger[]>();
  for (const trace of traces) {
    const duLivre = tracesDe.get(trace.livreId);
    if (duLivre) duLivre.push(trace);
    else tracesDe.set(trace.livreId, [trace]);
  }
  return tracesDe;
});

/** Under the id of each book, its traces in their former order. Several parts of a page ask it of one list. */
export function tracesParLivre<T extends TraceARanger>(traces: readonly T[]): ReadonlyMap<string, readonly T[]> {
  return grouper(traces) as Map<string, T[]>;
}

/** The books by their last trace. Until a group is drawn, its book isn't read nor its traces put in their order. */
function parLivre<T extends TraceARanger>(
  traces: readonly T[],
  ranger: (lignes: readonly T[]) => T[],
): GroupeDUnLivre<T>[] {
  const tracesDe = tracesParLivre(traces);
  return parDate([...tracesDe.values()].map(laDerniere), -1).map((derniere) => {
    const duLivre = tracesDe.get(derniere.livreId)!;
    let lignes: T[] | undefined;
    return {
      cle: derniere.livreId,
      combien: duLivre.length,
      get lignes() {
        lignes ??= ranger(duLivre);
        return lignes;
      },
      get livre() {
        return derniere.livre;
      },
      get titre() {
        return derniere.livre?.titre ?? '';
      },
    };
  });
}

export function organiserLeCarnet<T extends TraceARanger>(
  traces: readonly T[] = [],
  tri?: string,
): GroupeDuCarnet<T>[] {
  const { groupe, sens } = TRIS_CARNET[TRIS_CARNET_ORDRE.find((cle) => cle === tri) ?? TRI_CARNET_PAR_DEFAUT];
  if (groupe === 'livre') return parLivre(traces, (lignes) => parDate(lignes, sens));
  const lignes = parDate(traces, sens);
  if (groupe === null) return lignes.length === 0 ? [] : [{ cle: 'tout', lignes }];
  return TYPES_CARNET.map((type) => ({
    cle: type,
    type,
    titre: MOTS_DU_CARNET[type].filtre,
    lignes: lignes.filter((trace) => trace.type === type),
  })).filter((dUnType) => dUnType.lignes.length > 0);
}

export function triDuCarnet(affichage: string, inverse = false): TriDuCarnet {
  if (affichage === 'livre') return 'livre';
  return inverse ? 'ancien' : 'recent';
}

/** The newest trace is set apart, as long as the notebook is shown by date and whole. */
export function exergueDuCarnet<T extends TraceARanger>(
  traces: readonly T[] = [],
  { affichage = 'date', etat = CARNET_AU_REPOS }: { affichage?: string; etat?: Readonly<FiltreDuCarnet> } = {},
): T | null {
  if (affichage !== 'date' || unReglageDuCarnetEstPose(etat) || traces.length === 0) return null;
  return laDerniere(traces);
}

export function dernieresTracesDeLaFiche<T extends TraceARanger>(traces: readonly T[] = []): T[] {
  return parDate(traces, -1).slice(0, TRACES_SUR_LA_FICHE);
}

// ---------------------------------------------------------------------------
// Periods
// ---------------------------------------------------------------------------

interface Periode {
  /** "sans-date", "semaine", or a month such as "2024-03". */
  cle: string;
  titre: string;
}

export interface PeriodeDuCarnet<T extends TraceARanger = EntreeDuCarnet> extends Periode {
  lignes: T[];
}

/** Calendar months, whatever the days. */
export function moisEcoules(date: Date, maintenant: Date): number {
  return (maintenant.getFullYear() - date.getFullYear()) * 12 + maintenant.getMonth() - date.getMonth();
}

/** Tells the period of many dates: the week and each month are worked out once. */
function lecteurDePeriodes(maintenant: Date): (texte: string | null | undefined) => Periode {
  const jourDuLundi = maintenant.getDate() - ((maintenant.getDay() + 6) % 7);
  const lundi = new Date(maintenant.getFullYear(), maintenant.getMonth(), jourDuLundi).getTime();
  const mois = new Map<number, Periode>();
  return (texte) => {
    const date = lireLaDate(texte);
    if (!date) return { cle: 'sans-date', titre: 'Sans date' };
    if (date.getTime() >= lundi) return { cle: 'semaine', titre: 'Cette semaine' };
    const ecoules = moisEcoules(date, maintenant);
    if (!mois.has(ecoules)) {
      const nom = premiereEnMajuscule(NOMS_DES_MOIS[date.getMonth()]);
      mois.set(ecoules, {
        cle: `${String(date.getFullYear()).padStart(4, '0')}-${surDeuxChiffres(date.getMonth() + 1)}`,
        titre: ecoules >= 12 ? `${nom} ${date.getFullYear()}` : nom,
      });
    }
    return mois.get(ecoules)!;
  };
}

export function periodeDeLaTrace(dateCreation: string | null | undefined, maintenant = new Date()): Periode {
  return lecteurDePeriodes(maintenant)(dateCreation);
}

/** `auMoins` is for whoever shows the first traces only: the periods that hold so many are enough. */
export function periodesDuCarnet<T extends TraceARanger>(
  traces: readonly T[] = [],
  maintenant = new Date(),
  auMoins = traces.length,
): PeriodeDuCarnet<T>[] {
  const periodeDe = lecteurDePeriodes(maintenant);
  const periodes: PeriodeDuCarnet<T>[] = [];
  for (const [place, trace] of traces.entries()) {
    const periode = periodeDe(trace.dateCreation);
    const derniere = periodes.at(-1);
    if (derniere?.cle === periode.cle) derniere.lignes.push(trace);
    else if (place >= auMoins) break;
    else periodes.push({ ...periode, lignes: [trace] });
  }
  return periodes;
}

/** At most `budget` traces in all. A period that is cut still tells its whole size. */
export function periodesADessiner<T extends TraceARanger>(
  periodes: readonly PeriodeDuCarnet<T>[] = [],
  budget: number,
): (PeriodeDuCarnet<T> & { combien: number })[] {
  let reste = budget;
  return periodes.flatMap((periode) => {
    if (reste <= 0) return [];
    const lignes = periode.lignes.slice(0, reste);
    reste -= periode.lignes.length;
    return [{ ...periode, lignes, combien: periode.lignes.length }];
  });
}

// ---------------------------------------------------------------------------
// In the order of a book
// ---------------------------------------------------------------------------

/**
 * Pages and times of an audio book first, then chapters, then any other mark, then none. What follows a page in its
 * mark ("112-113", "p. 45, n. 3") changes nothing, and minutes count as pages do.
 */
export function cleDuRepere(repere: string | null | undefined): [classe: number, nombre: number] {
  const texte = net(repere).replace(/(?<=\d)\s(?=\d{3}(?!\d))/g, '');
  if (texte === '') return [3, 0];
  const heure = /^(\d+)(?:\s*h(?:eures?)?(?!\p{L})|:(?=\d+:))\s*(\d*)/iu.exec(texte);
  if (heure) return [0, Number(heure[1]) * 60 + Number(heure[2])];
  const page = /^(?:pp?|pages?)?[.\s]*(\d+)(?:mi?n)?(?![\p{L}\d])/iu.exec(texte);
  if (page) return [0, Number(page[1])];
  const chapitre = /^(?:ch|chap|chapitre)\.?\s*(\d+)/i.exec(texte);
  if (chapitre) return [1, Number(chapitre[1])];
  return [2, Number(/\d+/.exec(texte)?.[0] ?? Number.MAX_SAFE_INTEGER)];
}

export function rangerDansLOrdreDuLivre<T extends TraceARanger>(traces: readonly T[] = []): T[] {
  return traces
    .map((trace) => ({ trace, cle: cleDuRepere(trace.repere) }))
    .sort((a, b) => a.cle[0] - b.cle[0] || a.cle[1] - b.cle[1] || comparerLesDates(a.trace, b.trace))
    .map(({ trace }) => trace);
}

export function livresDuCarnet<T extends TraceARanger>(
  traces: readonly T[] = [],
  triLivre = 'derniere',
): GroupeDUnLivre<T>[] {
  const groupes = parLivre(traces, rangerDansLOrdreDuLivre);
  if (triLivre !== 'titre' && triLivre !== 'auteur') return groupes;
  const champ = triLivre === 'titre' ? 'triTitre' : 'triAuteur';
  return groupes
    .map((groupe) => ({
      groupe,
      rang: groupe.livre?.[champ] || pourChercher(groupe.titre),
      dansLaSerie: dansSaSerie(groupe.livre?.triTitre ?? ''),
    }))
    .sort(
      (a, b) =>
        comparerEnFrancais(a.rang, b.rang) ||
        comparerEnFrancais(a.dansLaSerie, b.dansLaSerie) ||
        comparerEnFrancais(a.groupe.cle, b.groupe.cle),
    )
    .map(({ groupe }) => groupe);
}

export function combienSousLeLivre(traces: number, filtrePose: boolean): number {
  return filtrePose ? traces : Math.min(traces, TRACES_PAR_LIVRE);
}

/** `toutes` labels the link to the book's own notebook, when some are left out. */
export function tracesMontreesDuLivre<T extends TraceARanger>(
  traces: readonly T[] = [],
  { filtrePose = false } = {},
): { lignes: T[]; toutes: string | null } {
  const combien = combienSousLeLivre(traces.length, filtrePose);
  return {
    lignes: traces.slice(0, combien),
    toutes: combien < traces.length ? `Les ${traces.length} traces` : null,
  };
}

// ---------------------------------------------------------------------------
// Filters
// ---------------------------------------------------------------------------

/** A trace as searches compare it. */
interface TracePliee {
  /** The title and the authors of its book. */
  livre: string;
  tout: string;
  themes: string[];
}

/** Kept as long as the record lives: folding a whole notebook again at each letter would be felt. */
export const plierLaTrace = uneFoisParFiche((trace: TraceARanger): TracePliee => {
  const [duLivre, deLaTrace] = champsDeLaTrace(trace);
  const livre = pourYChercher(duLivre.join(' '));
  const tout = `${livre} ${pourYChercher(deLaTrace.join(' '))}`;
  return { livre, tout, themes: (trace.themes ?? []).map(cleDeMaison) };
});

export function porteTousLesMots(plie: string, mots: readonly string[]): boolean {
  for (const mot of mots) if (!plie.includes(mot)) return false;
  return true;
}

interface Criteres {
  types?: readonly string[];
  themes?: readonly string[];
  recherche?: string;
}

/** Traces whose book holds every word come before those that need their own text for it. */
export function filtrerLeCarnet<T extends TraceARanger>(
  traces: readonly T[] = [],
  { types = [], themes = [], recherche = '' }: Criteres = {},
): readonly T[] {
  let gardees = types.length > 0 ? traces.filter(({ type }) => types.includes(type)) : traces;
  const voulus = themes.map(cleDeMaison).filter(Boolean);
  if (voulus.length > 0) {
    gardees = gardees.filter((trace) => voulus.every((theme) => plierLaTrace(trace).themes.includes(theme)));
  }
  const mots = pourComparerALaRecherche(recherche).length >= LETTRES_POUR_CHERCHER ? motsDeLaRecherche(recherche) : [];
  if (mots.length === 0) return gardees;
  const parLeLivre: T[] = [];
  const parLeTexte: T[] = [];
  for (const trace of gardees) {
    const { livre, tout } = plierLaTrace(trace);
    if (porteTousLesMots(livre, mots)) parLeLivre.push(trace);
    else if (porteTousLesMots(tout, mots)) parLeTexte.push(trace);
  }
  return parLeLivre.concat(parLeTexte);
}

export interface OngletDuCarnet {
  cle: TypeDeTrace;
  libelle: string;
  nombre: number;
  actif: boolean;
}

export function ongletsDuCarnet(
  traces: readonly { type: string }[] = [],
  actif: string | null = null,
): OngletDuCarnet[] {
  const nombres = new Map<string, number>();
  for (const { type } of traces) nombres.set(type, (nombres.get(type) ?? 0) + 1);
  return TYPES_CARNET.map((cle) => ({
    cle,
    libelle: MOTS_DU_CARNET[cle].filtre,
    nombre: nombres.get(cle) ?? 0,
    actif: cle === actif,
  }));
}

export function compterParType(traces: readonly { type: string }[] = []): { type: TypeDeTrace; combien: number }[] {
  return ongletsDuCarnet(traces).flatMap(({ cle, nombre }) => (nombre > 0 ? [{ type: cle, combien: nombre }] : []));
}
