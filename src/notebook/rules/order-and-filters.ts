import { TYPES_CARNET } from '../../store/rules/closed-lists';
import { comparerEnFrancais } from '../../store/rules/collation';
import { lireLaDate, NOMS_DES_MOIS, surDeuxChiffres } from '../../store/rules/dates';
import { cleDeMaison } from '../../store/rules/keys';
import type { EntreeDuCarnet, LivreDeLaTrace, TypeDeTrace } from '../../store/rules/records';
import { motsDeLaRecherche, pourChercher, pourComparerALaRecherche } from '../../store/rules/search';
import { net, premiereEnMajuscule } from '../../store/rules/texts';
import {
  CARNET_AU_REPOS,
  champsDeLaTrace,
  comparerLesDates,
  type FiltreDuCarnet,
  MOTS_DU_CARNET,
  TRI_CARNET_PAR_DEFAUT,
  TRIS_CARNET,
  TRIS_CARNET_ORDRE,
  type TriDuCarnet,
  unReglageDuCarnetEstPose,
} from './traces';

type Traces = readonly EntreeDuCarnet[];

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

export interface GroupeDuCarnet {
  cle: string;
  titre?: string;
  lignes: EntreeDuCarnet[];
  livre?: LivreDeLaTrace;
  type?: TypeDeTrace;
}

export interface GroupeDUnLivre extends GroupeDuCarnet {
  titre: string;
  livre: LivreDeLaTrace;
}

function parDate(traces: Traces, sens: -1 | 1): EntreeDuCarnet[] {
  return [...traces].sort((a, b) => sens * comparerLesDates(a, b));
}

/** The book of a group is only asked for when it is drawn: until then the store doesn't have to read it. */
function parLivre(traces: Traces): GroupeDUnLivre[] {
  const lignesDe = new Map<string, EntreeDuCarnet[]>();
  for (const trace of traces) {
    const lignes = lignesDe.get(trace.livreId);
    if (lignes) lignes.push(trace);
    else lignesDe.set(trace.livreId, [trace]);
  }
  return [...lignesDe].map(([cle, lignes]) => {
    const premiere = lignes[0]!;
    return {
      cle,
      lignes,
      get livre() {
        return premiere.livre;
      },
      get titre() {
        return premiere.livre?.titre ?? '';
      },
    };
  });
}

export function organiserLeCarnet(traces: Traces = [], tri?: string): GroupeDuCarnet[] {
  const { groupe, sens } = TRIS_CARNET[TRIS_CARNET_ORDRE.find((cle) => cle === tri) ?? TRI_CARNET_PAR_DEFAUT];
  const lignes = parDate(traces, sens);
  if (groupe === 'livre') return parLivre(lignes);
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
export function exergueDuCarnet(
  traces: Traces = [],
  { affichage = 'date', etat = CARNET_AU_REPOS }: { affichage?: string; etat?: Readonly<FiltreDuCarnet> } = {},
): EntreeDuCarnet | null {
  if (affichage !== 'date' || unReglageDuCarnetEstPose(etat) || traces.length === 0) return null;
  return traces.reduce((derniere, trace) => (comparerLesDates(derniere, trace) < 0 ? trace : derniere));
}

export function dernieresTracesDeLaFiche(traces: Traces = []): EntreeDuCarnet[] {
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

export interface PeriodeDuCarnet extends Periode {
  lignes: EntreeDuCarnet[];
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

export function periodesDuCarnet(traces: Traces = [], maintenant = new Date()): PeriodeDuCarnet[] {
  const periodeDe = lecteurDePeriodes(maintenant);
  const periodes: PeriodeDuCarnet[] = [];
  for (const trace of traces) {
    const periode = periodeDe(trace.dateCreation);
    const derniere = periodes.at(-1);
    if (derniere?.cle === periode.cle) derniere.lignes.push(trace);
    else periodes.push({ ...periode, lignes: [trace] });
  }
  return periodes;
}

/** At most `budget` traces in all. A period that is cut still tells its whole size. */
export function periodesADessiner(
  periodes: readonly PeriodeDuCarnet[] = [],
  budget: number,
): (PeriodeDuCarnet & { combien: number })[] {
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

/** Pages and times of an audio book first, then chapters, then any other mark, then none. */
export function cleDuRepere(repere: string | null | undefined): [classe: number, nombre: number] {
  const texte = net(repere);
  if (texte === '') return [3, 0];
  const page = /^(?:(?:p|page)\.?\s*)?(\d+)$/i.exec(texte);
  if (page) return [0, Number(page[1])];
  const heure = /^(\d+)\s*h\s*(\d*)$/i.exec(texte);
  if (heure) return [0, Number(heure[1]) * 60 + Number(heure[2])];
  const chapitre = /^(?:ch|chap|chapitre)\.?\s*(\d+)/i.exec(texte);
  if (chapitre) return [1, Number(chapitre[1])];
  return [2, Number(/\d+/.exec(texte)?.[0] ?? Number.MAX_SAFE_INTEGER)];
}

export function rangerDansLOrdreDuLivre(traces: Traces = []): EntreeDuCarnet[] {
  return traces
    .map((trace) => ({ trace, cle: cleDuRepere(trace.repere) }))
    .sort((a, b) => a.cle[0] - b.cle[0] || a.cle[1] - b.cle[1] || comparerLesDates(a.trace, b.trace))
    .map(({ trace }) => trace);
}

export function livresDuCarnet(traces: Traces = [], triLivre = 'derniere'): GroupeDUnLivre[] {
  const groupes = parLivre(parDate(traces, -1));
  for (const groupe of groupes) groupe.lignes = rangerDansLOrdreDuLivre(groupe.lignes);
  if (triLivre !== 'titre' && triLivre !== 'auteur') return groupes;
  const champ = triLivre === 'titre' ? 'triTitre' : 'triAuteur';
  return groupes
    .map((groupe) => ({ groupe, rang: groupe.livre?.[champ] || pourChercher(groupe.titre) }))
    .sort((a, b) => comparerEnFrancais(a.rang, b.rang) || comparerEnFrancais(a.groupe.cle, b.groupe.cle))
    .map(({ groupe }) => groupe);
}

/** `toutes` labels the link to the book's own notebook, when some are left out. */
export function tracesMontreesDuLivre(
  traces: Traces = [],
  { filtrePose = false } = {},
): { lignes: Traces; toutes: string | null } {
  if (filtrePose || traces.length <= TRACES_PAR_LIVRE) return { lignes: traces, toutes: null };
  return { lignes: traces.slice(0, TRACES_PAR_LIVRE), toutes: `Les ${traces.length} traces` };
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

const pliees = new WeakMap<EntreeDuCarnet, TracePliee>();

/** Kept as long as the record lives: folding a whole notebook again at each letter would be felt. */
export function plierLaTrace(trace: EntreeDuCarnet): TracePliee {
  let pliee = pliees.get(trace);
  if (!pliee) {
    const [duLivre, deLaTrace] = champsDeLaTrace(trace);
    const livre = pourComparerALaRecherche(duLivre.join(' '));
    const tout = `${livre} ${pourComparerALaRecherche(deLaTrace.join(' '))}`;
    pliee = { livre, tout, themes: (trace.themes ?? []).map(cleDeMaison) };
    pliees.set(trace, pliee);
  }
  return pliee;
}

export function porteTousLesMots(plie: string, mots: readonly string[]): boolean {
  return mots.every((mot) => plie.includes(mot));
}

interface Criteres {
  types?: readonly string[];
  themes?: readonly string[];
  recherche?: string;
}

/** Traces whose book holds every word come before those that need their own text for it. */
export function filtrerLeCarnet(
  traces: Traces = [],
  { types = [], themes = [], recherche = '' }: Criteres = {},
): Traces {
  let gardees = types.length > 0 ? traces.filter(({ type }) => types.includes(type)) : traces;
  const voulus = themes.map(cleDeMaison).filter(Boolean);
  if (voulus.length > 0) {
    gardees = gardees.filter((trace) => voulus.every((theme) => plierLaTrace(trace).themes.includes(theme)));
  }
  const mots = pourChercher(recherche).length >= LETTRES_POUR_CHERCHER ? motsDeLaRecherche(recherche) : [];
  if (mots.length === 0) return gardees;
  const parLeLivre: EntreeDuCarnet[] = [];
  const parLeTexte: EntreeDuCarnet[] = [];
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
