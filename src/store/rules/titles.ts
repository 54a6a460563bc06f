// What some catalogues, and some readers, write after a title. It makes no other book of it.

/** Subtitles that only say what every reader sees. "Théâtre" isn't one: some novels became plays. */
const GENRE = 'roman|nouvelles|r[ée]cits?|po[èe]mes|texte int[ée]gral';
const GENRE_A_LA_FIN = new RegExp(`\\s*:\\s*(?:${GENRE})$`, 'i');
const GENRES_DANS_LE_TITRE = new RegExp(` : (?:${GENRE})(?=$| : |\\. )`, 'gi');

/** "Dune" of "Dune : roman", as the BnF writes most novels. */
export function sansLeGenre(titre: string): string {
  return titre.replace(GENRES_DANS_LE_TITRE, '');
}

const PLACE_DANS_LA_SERIE = / \(([^()]+), tome (\d+)\)$/i;

/** "Aniel (Thorgal, tome 36)". */
export function titreDansSaSerie(titre: string, serie: string, numero: number): string {
  return `${titre} (${serie}, tome ${numero})`;
}

export function placeDansLaSerie(titre: string): { serie: string; numero: string } | null {
  const [, serie, numero] = PLACE_DANS_LA_SERIE.exec(titre) ?? [];
  return serie && numero ? { serie, numero } : null;
}

/** The number of a volume, where a name of its own follows. A year isn't one. */
const AVANT_SON_NOM = /[.,] (?:(?:[Tt]ome|[Vv]olume|[Vv]ol\.) )?(\d{1,3}|[IVXLC]+), /;

/** The series, the number and the name of "Millénium. 1, Les hommes qui n’aimaient pas les femmes". */
export function volumeNomme(titre: string): { serie: string; numero: string; nom: string } | null {
  const [serie = '', numero, ...suite] = titre.split(AVANT_SON_NOM);
  // A part of a volume has a number and a name too.
  return numero === undefined ? null : { serie, numero, nom: suite.at(-1)! };
}

const RANG = '\\d+(?:re|er|e|[èe]me)?|[ivx]+|premi(?:er|[èe]re)|seconde?|\\S+i[èe]me|derni(?:er|[èe]re)';
const PART = 'volume|vol\\.?|partie|[ée]poque|cycle|chapitre|[ée]pisode|saison';

/** "Les archers : l’intégrale": several volumes in one, or none of them. They have numbers of their own. */
const EST_UN_RECUEIL = /(?<!\p{L})(?:int[ée]grale|coffret|hors.s[ée]rie)(?!\p{L})/iu;

/** Titles that many series share: there, the place in the series tells one book from another. */
const DE_PLUSIEURS_SERIES = new RegExp(
  `^(?:(?:l.)?int[ée]grale(?![a-z]).*|(?:coffret|hors.s[ée]rie)(?: .*)?|(?:tome|volume|livre) \\S+|(?:${PART}) (?:${RANG})|(?:${RANG}) (?:${PART}))?$`,
  'i',
);

/** "Saga (Saga, tome 2)", whose first volume gave the series its name. A sort key has lost its article. */
const SUITE_SANS_TITRE = /^(.+) \((?:l.|\S{1,3} )?\1, tome (?!0*1\))\d+\)$/i;

/**
 * "Dune" of "Dune : roman", "Aniel" of "Aniel (Thorgal, tome 36)": wherever titles are compared. What is left out
 * stands at the end, of a sort key too.
 */
export function titreSansAjout(titre: unknown): string {
  const entier = String(titre ?? '');
  // Nearly all titles have neither.
  if (!entier.includes(':') && !entier.endsWith(')')) return entier;
  const seul = entier.replace(PLACE_DANS_LA_SERIE, '').replace(GENRE_A_LA_FIN, '');
  return DE_PLUSIEURS_SERIES.test(seul) || SUITE_SANS_TITRE.test(entier) ? entier : seul;
}

const LES_AVENTURES_DE = /(^|\()(?:une aventure|les aventures) (?:de |d['’])/i;

/** "Le devin (Astérix, tome 19)" of "Le devin (Une aventure d’Astérix, tome 19)": readers call such series by their hero. */
export function sansLesAventures(titre: unknown): string {
  return String(titre ?? '').replace(LES_AVENTURES_DE, '$1');
}

/** "Thorgal 36" of "Aniel (Thorgal, tome 36)": what its readers call the album. */
export function volumeDeLaSerie(titre: unknown): string | null {
  const entier = String(titre ?? '');
  const place = entier.endsWith(')') ? placeDansLaSerie(entier) : null;
  if (!place || EST_UN_RECUEIL.test(entier.replace(PLACE_DANS_LA_SERIE, ''))) return null;
  return `${place.serie} ${place.numero}`;
}

/** "Thorgal, 1" of "Thorgal, tome 01": what spines and lists say, and few catalogues write. */
export function sansLeMotTome(titre: string): string {
  return titre.replace(/(?<=\S)\s+tome\s+0*(?=\d)/i, ' ');
}
