import { comparerEnFrancais } from '../../store/rules/collation';
import {
  motsDeLaRecherche,
  motsTelsQuEcrits,
  nomAComparer,
  pourChercher,
  pourComparerALaRecherche,
  pourYChercher,
} from '../../store/rules/search';
import { uneFoisParTexte } from '../../store/rules/texts';
import { LETTRES_POUR_CHERCHER, plierLaTrace, porteTousLesMots, tracesParLivre } from './order-and-filters';
import type { EtiquetteDeRecherche, FiltreDuCarnet, TraceARanger } from './traces';

/** At the head of the refine sheet; the others wait in the directory. */
export const THEMES_EN_TETE = 8;

/** With more themes than this, the directory gets a column of letters. */
export const INDEX_DES_LETTRES_AU_DELA = 20;

/** Four books, authors or themes, and the typed word. */
export const PROPOSITIONS_MAX = 5;

export const GENRES_D_ETIQUETTE = { livre: 'Livre', auteur: 'Auteur', theme: 'Thème', mot: 'Mot' } as const;

/** What stands in the search field: a chosen theme looks like any tag. */
export interface EtiquetteDuChamp {
  genre: keyof typeof GENRES_D_ETIQUETTE;
  valeur: string;
  cle: string;
}

export interface PropositionDeRecherche extends EtiquetteDuChamp {
  /** How many traces it would keep. */
  combien: number;
}

// ---------------------------------------------------------------------------
// Themes
// ---------------------------------------------------------------------------

interface Theme {
  nom: string;
  combien: number;
}

function parNom(a: string, b: string): number {
  return comparerEnFrancais(pourChercher(a), pourChercher(b)) || comparerEnFrancais(a, b);
}

export function themesEnTete<T extends Theme>(themes: readonly T[] = []): T[] {
  return themes
    .filter(({ combien }) => combien > 0)
    .sort((a, b) => b.combien - a.combien || parNom(a.nom, b.nom))
    .slice(0, THEMES_EN_TETE);
}

export function ligneDuRepertoire(themes: readonly unknown[] = []): string | null {
  return themes.length > THEMES_EN_TETE ? `Les ${themes.length} thèmes, de A à Z` : null;
}

export function repertoireDesThemes<T extends Theme>(themes: readonly T[] = []): { lettre: string; themes: T[] }[] {
  const sections: { lettre: string; themes: T[] }[] = [];
  for (const theme of [...themes].sort((a, b) => parNom(a.nom, b.nom))) {
    const lettre = /^[a-z]/.exec(pourChercher(theme.nom))?.[0].toUpperCase() ?? '#';
    const derniere = sections.at(-1);
    if (derniere?.lettre === lettre) derniere.themes.push(theme);
    else sections.push({ lettre, themes: [theme] });
  }
  return sections;
}

// ---------------------------------------------------------------------------
// Tags and proposals
// ---------------------------------------------------------------------------

/** Any of the books, any of the authors, and every word. */
export function filtrerParEtiquettes<T extends TraceARanger>(
  traces: readonly T[] = [],
  etiquettes: readonly EtiquetteDeRecherche[] = [],
): readonly T[] {
  if (etiquettes.length === 0) return traces;
  const du = (genre: EtiquetteDeRecherche['genre']) => etiquettes.filter((etiquette) => etiquette.genre === genre);
  const livres = du('livre').map(({ cle }) => cle);
  const auteurs = du('auteur').map(({ valeur }) => nomAComparer(valeur));
  const mots = du('mot').flatMap(({ valeur }) => motsDeLaRecherche(valeur));
  const estVoulu = uneFoisParTexte((auteur) => auteurs.includes(nomAComparer(auteur)));
  return traces.filter(
    (trace) =>
      (livres.length === 0 || livres.includes(trace.livreId)) &&
      (auteurs.length === 0 || (trace.livre?.auteurs ?? []).some(estVoulu)) &&
      (mots.length === 0 || porteTousLesMots(plierLaTrace(trace).tout, mots)),
  );
}

export function cleDeLEtiquette({ genre, cle, valeur }: EtiquetteDuChamp): string {
  return `${genre}:${cle || valeur}`;
}

/** The chosen themes first. */
export function etiquettesDuChamp({ themes, etiquettes }: FiltreDuCarnet): EtiquetteDuChamp[] {
  return [...themes.map((nom) => ({ genre: 'theme' as const, valeur: nom, cle: nom })), ...etiquettes];
}

export function sansLEtiquette(filtre: FiltreDuCarnet, etiquette: EtiquetteDuChamp): FiltreDuCarnet {
  if (etiquette.genre === 'theme')
    return { ...filtre, themes: filtre.themes.filter((nom) => nom !== etiquette.valeur) };
  const etiquettes = filtre.etiquettes.filter((posee) => cleDeLEtiquette(posee) !== cleDeLEtiquette(etiquette));
  return { ...filtre, etiquettes };
}

/** It takes the place of the typed text, and never stands twice. */
export function avecLEtiquette(filtre: FiltreDuCarnet, { genre, valeur, cle }: EtiquetteDuChamp): FiltreDuCarnet {
  const sans = { ...sansLEtiquette(filtre, { genre, valeur, cle }), recherche: '' };
  if (genre === 'theme') return { ...sans, themes: [...sans.themes, valeur] };
  return { ...sans, etiquettes: [...sans.etiquettes, { genre, valeur, cle }] };
}

const GENRES_PROPOSES: readonly EtiquetteDuChamp['genre'][] = ['livre', 'auteur', 'theme'];

/** `trouvees` are the traces that a search for the typed text has kept. */
export function propositionsDeRecherche(
  trouvees: readonly TraceARanger[] = [],
  tape: string,
  { etiquettes = [], themes = [] }: { etiquettes?: readonly EtiquetteDeRecherche[]; themes?: readonly string[] } = {},
): PropositionDeRecherche[] {
  const plie = pourComparerALaRecherche(tape);
  if (plie.length < LETTRES_POUR_CHERCHER) return [];
  const dejaChoisies = new Set([
    ...etiquettes.map(({ genre, cle, valeur }) => `${genre}:${genre === 'livre' ? cle : nomAComparer(valeur)}`),
    ...themes.map((theme) => `theme:${nomAComparer(theme)}`),
  ]);
  const mots = motsDeLaRecherche(tape);
  const repond = uneFoisParTexte((texte) => porteTousLesMots(pourYChercher(texte), mots));
  const cleDe = uneFoisParTexte(nomAComparer);

  const candidates = new Map<string, PropositionDeRecherche & { derniere: unknown }>();
  /** `source` is what brings so many traces: two spellings of one name there count once. */
  const proposer = (source: { combien: number }, genre: EtiquetteDuChamp['genre'], valeur: string, cle?: string) => {
    if (!repond(valeur)) return;
    const proposition = { genre, valeur, cle: cle ?? cleDe(valeur) };
    const nom = `${genre}:${proposition.cle}`;
    const connue = candidates.get(nom);
    if (!connue && !dejaChoisies.has(nom)) {
      candidates.set(nom, { ...proposition, combien: source.combien, derniere: source });
    } else if (connue && connue.derniere !== source) {
      connue.combien += source.combien;
      connue.derniere = source;
    }
  };
  // A book says the same for all its traces.
  for (const [livreId, duLivre] of tracesParLivre(trouvees)) {
    const source = { combien: duLivre.length };
    const { livre } = duLivre[0]!;
    if (livre?.titre) proposer(source, 'livre', livre.titre, livreId);
    for (const auteur of livre?.auteurs ?? []) proposer(source, 'auteur', auteur);
  }
  for (const trace of trouvees) {
    if (plierLaTrace(trace).themes.length === 0) continue;
    const source = { combien: 1 };
    for (const theme of trace.themes) proposer(source, 'theme', theme);
  }

  const propositions: PropositionDeRecherche[] = [...candidates.values()]
    .sort(
      (a, b) =>
        GENRES_PROPOSES.indexOf(a.genre) - GENRES_PROPOSES.indexOf(b.genre) ||
        b.combien - a.combien ||
        comparerEnFrancais(cleDe(a.valeur), cleDe(b.valeur)),
    )
    .slice(0, PROPOSITIONS_MAX - 1)
    .map(({ genre, valeur, cle, combien }) => ({ genre, valeur, cle, combien }));
  if (trouvees.length > 0 && !dejaChoisies.has(`mot:${plie}`)) {
    propositions.push({ genre: 'mot', valeur: tape.trim(), cle: plie, combien: trouvees.length });
  }
  return propositions;
}

export function libelleDeProposition({ genre, valeur }: EtiquetteDuChamp): string {
  return genre === 'mot' ? `« ${valeur} » dans le texte` : valeur;
}

// ---------------------------------------------------------------------------
// Underlining
// ---------------------------------------------------------------------------

export interface MorceauSouligne {
  texte: string;
  souligne: boolean;
}

/** What a search sees of one character. It spells œ out, so that whatever it finds can be underlined. */
const ombreDe = uneFoisParTexte((signe: string) => motsTelsQuEcrits(signe) || ' ');

export function morceauxSoulignes(texte: string | null | undefined, mots: readonly string[] = []): MorceauSouligne[] {
  const cherches = mots.map(pourComparerALaRecherche).filter((mot) => mot.length >= LETTRES_POUR_CHERCHER);
  if (!texte || cherches.length === 0) return [{ texte: texte ?? '', souligne: false }];

  const signes = [...texte];
  const ombres = signes.map(ombreDe);
  const ombre = ombres.join('');
  const signeSous = ombres.flatMap((lettres, place) => [...lettres].map(() => place));
  const marques = new Set<number>();
  for (const mot of cherches) {
    for (let debut = ombre.indexOf(mot); debut >= 0; debut = ombre.indexOf(mot, debut + mot.length)) {
      for (const place of signeSous.slice(debut, debut + mot.length)) marques.add(place);
    }
  }

  const morceaux: MorceauSouligne[] = [];
  signes.forEach((signe, place) => {
    const souligne = marques.has(place);
    const dernier = morceaux.at(-1);
    if (dernier?.souligne === souligne) dernier.texte += signe;
    else morceaux.push({ texte: signe, souligne });
  });
  return morceaux;
}
