import { TYPES_CARNET } from '../../store/rules/closed-lists';
import { NOMS_DES_MOIS } from '../../store/rules/dates';
import type { EntreeDuCarnet, TypeDeTrace } from '../../store/rules/records';
import { net, nomsDe } from '../../store/rules/texts';

export interface MotsDUnType {
  titre: string;
  aide: string;
  /** Starts the line of a trace. */
  court: string;
  /** Names its tab and its group. */
  filtre: string;
  un: string;
  plusieurs: string;
}

export const MOTS_DU_CARNET: Readonly<Record<TypeDeTrace, MotsDUnType>> = {
  citation: {
    titre: 'Une citation',
    aide: 'Un passage, recopié tel quel',
    court: 'Citation',
    filtre: 'Citations',
    un: 'citation',
    plusieurs: 'citations',
  },
  photo: {
    titre: 'Une photo',
    aide: 'Une page, une couverture, un objet',
    court: 'Photo',
    filtre: 'Photos',
    un: 'photo',
    plusieurs: 'photos',
  },
  note: {
    titre: 'Une note',
    aide: 'Ce que tu veux retenir',
    court: 'Note',
    filtre: 'Notes',
    un: 'note',
    plusieurs: 'notes',
  },
  voix: {
    titre: 'Une voix',
    aide: 'T’enregistrer, 3 minutes au plus',
    court: 'Voix',
    filtre: 'Voix',
    un: 'voix',
    plusieurs: 'voix',
  },
};

/** What stands in the margin of written words. */
export const SIGNES_DES_TRACES = { citation: '«', note: 'g' } as const;

export type TriDuCarnet = 'recent' | 'ancien' | 'livre' | 'type';

export interface TriDesTraces {
  cle: TriDuCarnet;
  libelle: string;
  groupe: 'livre' | 'type' | null;
  /** -1: the newest first. */
  sens: -1 | 1;
}

export const TRIS_CARNET: Readonly<Record<TriDuCarnet, TriDesTraces>> = {
  recent: { cle: 'recent', libelle: 'Ajout récent', groupe: null, sens: -1 },
  ancien: { cle: 'ancien', libelle: 'Plus anciennes', groupe: null, sens: 1 },
  livre: { cle: 'livre', libelle: 'Par livre', groupe: 'livre', sens: -1 },
  type: { cle: 'type', libelle: 'Par type', groupe: 'type', sens: -1 },
};

export const TRIS_CARNET_ORDRE: readonly TriDuCarnet[] = ['recent', 'ancien', 'livre', 'type'];

export const TRI_CARNET_PAR_DEFAUT: TriDuCarnet = 'recent';

/** A word, a book or an author placed in the search field. */
export interface EtiquetteDeRecherche {
  genre: 'livre' | 'auteur' | 'mot';
  valeur: string;
  /** The id of a book; else the folded text. */
  cle: string;
}

export interface FiltreDuCarnet {
  type: TypeDeTrace | null;
  /** A trace needs them all. */
  themes: readonly string[];
  etiquettes: readonly EtiquetteDeRecherche[];
  /** The words being typed. */
  recherche: string;
  chercheOuverte: boolean;
  /** The oldest first. */
  inverse: boolean;
  triLivre: 'derniere' | 'titre' | 'auteur';
}

export const CARNET_AU_REPOS: Readonly<FiltreDuCarnet> = Object.freeze({
  type: null,
  themes: [],
  etiquettes: [],
  recherche: '',
  chercheOuverte: false,
  inverse: false,
  triLivre: 'derniere',
});

type Texte = string | null | undefined;

// ---------------------------------------------------------------------------
// One trace
// ---------------------------------------------------------------------------

export function motsDuType(type: Texte): MotsDUnType {
  return MOTS_DU_CARNET[TYPES_CARNET.find((connu) => connu === type) ?? 'note'];
}

/**
 * The tab of the notebook that a trace belongs to.
 * @public
 */
export function ongletDeLaTrace(trace: { type: TypeDeTrace }): TypeDeTrace {
  return trace.type;
}

/** @public */
export function porteDesThemes(type: Texte): boolean {
  return TYPES_CARNET.some((connu) => connu === type);
}

export type TraceEnEcriture = { type?: string | null } & Partial<Pick<EntreeDuCarnet, 'texte' | 'photo' | 'son'>>;

export const PHOTO_INTROUVABLE = 'Photo introuvable sur ce téléphone';

/** A photo or a voice may do without words, never without its file. */
export function entreeEnregistrable(trace: TraceEnEcriture | null | undefined): boolean {
  if (!trace) return false;
  if (trace.type === 'voix') return net(trace.son) !== '';
  if (trace.type === 'photo') return net(trace.photo) !== '';
  return net(trace.texte) !== '';
}

/** @public */
export function attendLaPhoto(trace: TraceEnEcriture | null | undefined): boolean {
  return trace?.type === 'photo' && net(trace.photo) === '';
}

/**
 * True for what can be read out: a quotation or a note with its text.
 * @public
 */
export function traceDicible(trace: TraceEnEcriture | null | undefined): boolean {
  return (trace?.type === 'citation' || trace?.type === 'note') && net(trace.texte) !== '';
}

/** The page mark as it is shown: a bare number is a page, unless the book is listened to. */
export function repereDeLaTrace(trace: { repere?: Texte; support?: Texte }): string {
  const repere = (trace.repere ?? '').trim();
  return /^\d+$/.test(repere) && trace.support !== 'Audio' ? `p. ${repere}` : repere;
}

/** For a text that leaves the app: not every typeface has the narrow space. */
export function entreGuillemetsInsecables(texte: string): string {
  return `«\u00A0${texte}\u00A0»`;
}

/** The short date of a trace: "3 mars", with its year unless it is this one. It is read as it stands, in no time zone. */
export function dateDuCarnet(texte: Texte, maintenant = new Date()): string {
  const [, annee, chiffresDuMois, chiffresDuJour] = /^(\d{4})-(\d{2})-(\d{2})/.exec((texte ?? '').trim()) ?? [];
  const mois = NOMS_DES_MOIS[Number(chiffresDuMois) - 1];
  const jour = Number(chiffresDuJour);
  if (!mois || jour < 1 || jour > 31) return '';
  return `${jour} ${mois}${Number(annee) === maintenant.getFullYear() ? '' : ` ${annee}`}`;
}

// ---------------------------------------------------------------------------
// Searches
// ---------------------------------------------------------------------------

export interface TraceCherchable {
  texte?: Texte;
  repere?: Texte;
  retranscription?: Texte;
  themes?: readonly string[] | null;
  livre?: { titre?: Texte; auteurs?: readonly string[] | null } | null;
}

function motsDeLaTrace({ texte, repere, retranscription, themes }: TraceCherchable): string[] {
  return nomsDe([texte, repere, retranscription, ...(themes ?? [])]);
}

function motsDuLivre({ livre }: TraceCherchable): string[] {
  return nomsDe([livre?.titre, ...(livre?.auteurs ?? [])]);
}

/**
 * All that a search may find in a trace, in one text.
 * @public
 */
export function texteCherchableDeLEntree(trace: TraceCherchable): string {
  return [...motsDeLaTrace(trace), ...motsDuLivre(trace)].join(' ');
}

/** The book counts before the words: whoever types an author's name looks for the traces of their books. */
export function champsDeLaTrace(trace: TraceCherchable): [string[], string[]] {
  return [motsDuLivre(trace), motsDeLaTrace(trace)];
}

// ---------------------------------------------------------------------------
// The list
// ---------------------------------------------------------------------------

/** What lists order, filter and search a trace by. */
export type TraceARanger = Pick<
  EntreeDuCarnet,
  'id' | 'livreId' | 'type' | 'repere' | 'dateCreation' | 'texte' | 'retranscription' | 'themes' | 'livre'
>;

type TraceDatee = { id: string; dateCreation?: string | null };

/** The oldest first. Traces of one instant go by id, so that the order never changes. */
export function comparerLesDates(a: TraceDatee, b: TraceDatee): -1 | 1 {
  const dateA = a.dateCreation ?? '';
  const dateB = b.dateCreation ?? '';
  if (dateA !== dateB) return dateA < dateB ? -1 : 1;
  return a.id < b.id ? -1 : 1;
}

/** @public */
export function entreesVisibles<T>(traces: readonly T[] = [], toutes: boolean, combien: number): T[] {
  return toutes ? [...traces] : traces.slice(0, Math.max(0, combien));
}

/** @public */
export function entreesCachees(traces: readonly unknown[] = [], combien: number): number {
  return Math.max(0, traces.length - combien);
}

/** An open search field with nothing in it hides nothing. */
export function unReglageDuCarnetEstPose(filtre: Readonly<FiltreDuCarnet> = CARNET_AU_REPOS): boolean {
  const { type, themes, etiquettes, recherche, inverse, triLivre } = filtre;
  return (
    type !== null ||
    themes.length > 0 ||
    etiquettes.length > 0 ||
    net(recherche) !== '' ||
    inverse ||
    triLivre !== CARNET_AU_REPOS.triLivre
  );
}

// ---------------------------------------------------------------------------
// Themes
// ---------------------------------------------------------------------------

/** @public */
export function motsDepuisTexte(texte: Texte): string[] {
  return nomsDe((texte ?? '').split(','));
}

/** @public */
export function texteDepuisMots(mots: readonly string[] = []): string {
  return mots.join(', ');
}
