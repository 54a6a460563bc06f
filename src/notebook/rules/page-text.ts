import { borner } from '../../store/rules/numbers';
import { surUneLigne } from '../../store/rules/texts';

/** Longer, a line is told apart in the probe of the inspector. */
export const SIGNES_D_UNE_LIGNE_DE_RECOPIER = 50;

/** A line that ends before this share of the width may be a verse. */
export const FIN_D_UN_VERS = 0.75;

// ---------------------------------------------------------------------------
// What the phone recognised
// ---------------------------------------------------------------------------

type Liste<T> = readonly T[] | null;

/** As the phone's reader gives it; any of it may be missing. */
export interface ReconnaissanceDeTexte {
  blocks?: Liste<{
    lines?: Liste<{
      text?: string | null;
      frame?: { left?: number; top?: number; right?: number; bottom?: number } | null;
      recognizedLanguages?: Liste<string>;
    }>;
  }>;
}

export interface LigneReconnue {
  texte: string;
  /** In pixels of the picture that was read. */
  cadre: { gauche: number; haut: number; largeur: number; hauteur: number };
  /** Taller than wide: a text that runs up or down, as on a spine. */
  couchee: boolean;
  langues: readonly string[];
}

export interface ResumeDeLecture {
  blocs: number;
  lignes: readonly LigneReconnue[];
  couchees: number;
  tropLongues: number;
  /** Length of the longest line. */
  signesAuPlus: number;
  /** How many lines each language has, "?" standing for none. */
  langues: ReadonlyMap<string, number>;
}

const enNombre = (valeur: number | undefined) => (Number.isFinite(valeur) ? valeur! : 0);

export function resumeDeLaLecture(lecture: ReconnaissanceDeTexte | null | undefined): ResumeDeLecture {
  const blocs = lecture?.blocks ?? [];
  const lignes = blocs
    .flatMap(({ lines }) => lines ?? [])
    .map(({ text, frame, recognizedLanguages }): LigneReconnue => {
      const [gauche, haut] = [enNombre(frame?.left), enNombre(frame?.top)];
      const largeur = Math.max(0, enNombre(frame?.right) - gauche);
      const hauteur = Math.max(0, enNombre(frame?.bottom) - haut);
      return {
        texte: (text ?? '').trim(),
        cadre: { gauche, haut, largeur, hauteur },
        couchee: hauteur > largeur,
        langues: recognizedLanguages ?? [],
      };
    })
    .filter(({ texte }) => texte !== '');

  const langues = new Map<string, number>();
  for (const langue of lignes.flatMap((ligne) => (ligne.langues.length > 0 ? ligne.langues : ['?']))) {
    langues.set(langue, (langues.get(langue) ?? 0) + 1);
  }
  return {
    blocs: blocs.length,
    lignes,
    couchees: lignes.filter(({ couchee }) => couchee).length,
    tropLongues: lignes.filter(({ texte }) => texte.length > SIGNES_D_UNE_LIGNE_DE_RECOPIER).length,
    signesAuPlus: Math.max(0, ...lignes.map(({ texte }) => texte.length)),
    langues,
  };
}

/** "fr 12 · en 3": the most frequent first. */
export function languesEnClair(langues: ReadonlyMap<string, number> = new Map()): string {
  const triees = [...langues].sort(([a, lignesDeA], [b, lignesDeB]) => lignesDeB - lignesDeA || (a < b ? -1 : 1));
  return triees.map(([langue, lignes]) => `${langue} ${lignes}`).join(' · ') || 'aucune';
}

// ---------------------------------------------------------------------------
// The lines of a page, as they are read
// ---------------------------------------------------------------------------

export interface LigneDePageLue {
  /** Index of its photo. */
  page: number;
  texte: string;
  mots: readonly string[];
  /** The number of the page, not its text. */
  numero: boolean;
  /** It starts a paragraph. */
  retrait: boolean;
  /** Where it ends across the width of the text, from 0 to 1. */
  fin: number;
  enHaut: boolean;
}

interface Rangee {
  milieu: number;
  hauteur: number;
  lignes: LigneReconnue[];
}

/** From top to bottom; what stands at one height, from left to right. */
function dansLOrdreDeLecture(lignes: readonly LigneReconnue[]): LigneReconnue[] {
  const rangees: Rangee[] = [];
  for (const ligne of [...lignes].sort((a, b) => a.cadre.haut - b.cadre.haut)) {
    const { haut, hauteur } = ligne.cadre;
    const milieu = haut + hauteur / 2;
    const rangee = rangees.find(
      (ouverte) => Math.abs(ouverte.milieu - milieu) < Math.min(ouverte.hauteur, hauteur) / 2,
    );
    if (rangee) rangee.lignes.push(ligne);
    else rangees.push({ milieu, hauteur, lignes: [ligne] });
  }
  return rangees.flatMap((rangee) => rangee.lignes.sort((a, b) => a.cadre.gauche - b.cadre.gauche));
}

const entreZeroEtUn = (part: number) => borner(part, 0, 1);

export function lignesDUnePageLue(resume: Pick<ResumeDeLecture, 'lignes'>, page = 0): LigneDePageLue[] {
  const lignes = dansLOrdreDeLecture(resume.lignes.filter(({ texte, couchee }) => !couchee && texte.trim() !== ''));
  const estUnNumero = (ligne: LigneReconnue) =>
    /^\d{1,4}$/.test(ligne.texte.trim()) && (ligne === lignes[0] || ligne === lignes.at(-1));

  const texte = lignes.filter((ligne) => !estUnNumero(ligne));
  const cadres = (texte.length > 0 ? texte : lignes).map(({ cadre }) => cadre);
  const marge = Math.min(...cadres.map(({ gauche }) => gauche));
  const largeur = Math.max(1, Math.max(...cadres.map(({ gauche, largeur }) => gauche + largeur)) - marge);
  const hauteurMoyenne = cadres.reduce((somme, { hauteur }) => somme + hauteur, 0) / cadres.length;

  return lignes.map((ligne, place) => {
    const numero = estUnNumero(ligne);
    const surUne = surUneLigne(ligne.texte);
    const { cadre } = ligne;
    return {
      page,
      texte: surUne,
      mots: surUne.split(' '),
      numero,
      retrait: !numero && cadre.gauche - marge > hauteurMoyenne,
      fin: entreZeroEtUn((cadre.gauche + cadre.largeur - marge) / largeur),
      enHaut: place === 0,
    };
  });
}

/** The pages in the order they were photographed. */
export function lignesDesPagesLues(pages: readonly Pick<ResumeDeLecture, 'lignes'>[] = []): LigneDePageLue[] {
  return pages.flatMap(lignesDUnePageLue);
}

/** A page number alone is nothing to copy. */
export function rienNAEteLu(lignes: readonly Pick<LigneDePageLue, 'numero'>[] = []): boolean {
  return lignes.every(({ numero }) => numero);
}

// ---------------------------------------------------------------------------
// The words that the reader selects
// ---------------------------------------------------------------------------

export interface MotLu {
  /** Index of its line in the whole reading. */
  ligne: number;
  /** Its place in the line. */
  rang: number;
  texte: string;
}

/** Numbers of the first and of the last word, both taken. */
export interface SelectionDuPassage {
  debut: number;
  fin: number;
}

/** Page numbers bring no word. */
export function motsDeLaLecture(lignes: readonly Pick<LigneDePageLue, 'numero' | 'mots'>[] = []): MotLu[] {
  return lignes.flatMap(({ numero, mots }, ligne) =>
    numero ? [] : mots.map((texte, rang) => ({ ligne, rang, texte })),
  );
}

export function motsChoisis(mots: readonly MotLu[], selection: SelectionDuPassage | null): MotLu[] {
  return selection ? mots.slice(selection.debut, selection.fin + 1) : [];
}

export interface RepereDeLaPage {
  /** "p. 12", "p. 12-13". */
  texte: string;
  ou: 'en haut de page' | 'en bas de page';
}

/** The number that the photo shows for the page of the passage. */
export function repereLu({
  lignes,
  mots,
  selection,
}: {
  lignes: readonly LigneDePageLue[];
  mots: readonly MotLu[];
  selection: SelectionDuPassage | null;
}): RepereDeLaPage | null {
  const pages = motsChoisis(mots, selection).flatMap(({ ligne }) => lignes[ligne]?.page ?? []);
  const numeroDe = (page: number) => lignes.find((ligne) => ligne.numero && ligne.page === page);
  const premier = numeroDe(Math.min(...pages));
  if (!premier) return null;
  const dernier = numeroDe(Math.max(...pages)) ?? premier;
  const jusquA = dernier.texte === premier.texte ? '' : `-${dernier.texte}`;
  return { texte: `p. ${premier.texte}${jusquA}`, ou: premier.enHaut ? 'en haut de page' : 'en bas de page' };
}

// ---------------------------------------------------------------------------
// The page drawn again
// ---------------------------------------------------------------------------

export interface RangeeRepliee {
  /** Index of its first word, and of the word after its last. */
  debut: number;
  fin: number;
  /** It goes on with the row above. */
  suite: boolean;
}

/** Cuts a line of the page into the rows that the screen has room for; a word that is too wide has its own. */
export function replierUneLigne({
  largeurs,
  espace,
  largeur,
  retrait,
  retraitDeLaSuite = 36,
}: {
  /** Of each word. */
  largeurs: readonly number[];
  espace: number;
  largeur: number;
  retrait: number;
  retraitDeLaSuite?: number;
}): RangeeRepliee[] {
  const rangees: RangeeRepliee[] = [];
  let prise = 0;
  largeurs.forEach((mot, place) => {
    const rangee = rangees.at(-1);
    const libre = Math.max(1, largeur - (rangee?.suite ? retraitDeLaSuite : retrait));
    if (rangee && prise + espace + mot <= libre) {
      rangee.fin = place + 1;
      prise += espace + mot;
    } else {
      rangees.push({ debut: place, fin: place + 1, suite: place > 0 });
      prise = mot;
    }
  });
  return rangees;
}
