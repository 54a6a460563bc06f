import {
  FIN_D_UN_VERS,
  type LigneDePageLue,
  type MotLu,
  motsChoisis,
  type RepereDeLaPage,
  type SelectionDuPassage,
} from './page-text';

/** In ms. A short reading shows no wait at all. */
export const ATTENTE_AVANT_LA_LECTURE = 400;

export const MOTS_DE_RECOPIER = {
  lien: 'Recopier depuis une photo',
  lienDeNouveau: 'Un autre passage de cette page',
  titre: 'Le passage',
  annuler: 'Annuler',
  reprendre: 'Reprendre',
  aide: 'Touche une phrase, ou appuie longtemps puis glisse',
  attente: 'Lecture de la page…',
  prendre: 'Prendre ce passage',
  prose: 'En prose',
  vers: 'En vers',
  rienTitre: 'Rien n’a pu être lu sur cette photo.',
  rienPhrase:
    'Une page à plat et bien éclairée se lit mieux. Le téléphone lit les lettres latines imprimées ; il ne lit pas l’arabe.',
  reprendreLaPhoto: 'Reprendre la photo',
  ecrireALaMain: 'Écrire à la main',
  recopie: 'Recopié depuis la photo. Corrige ce qu’il faut.',
} as const;

// ---------------------------------------------------------------------------
// Sentences
// ---------------------------------------------------------------------------

/** Their full stop ends no sentence. */
export const ABREVIATIONS_QUI_NE_COUPENT_PAS: readonly string[] = [
  'm.',
  'mme',
  'mme.',
  'mlle',
  'mlle.',
  'p.',
  'cf.',
  'etc.',
  'ch.',
  'vol.',
  'dr.',
  'st.',
  'j.-c.',
];

export function motQuiFinitUnePhrase(mot: string): boolean {
  const net = mot.trim();
  if (!/[.?!…][»”"’)\]]*$/.test(net)) return false;
  const nu = net.toLowerCase().replace(/^[«“"‘([]+|[»”"’)\]]+$/g, '');
  return !ABREVIATIONS_QUI_NE_COUPENT_PAS.includes(nu);
}

/** The whole sentence around the word that was touched. */
export function phraseDuMot(mots: readonly Pick<MotLu, 'texte'>[] = [], touche = 0): SelectionDuPassage | null {
  if (mots.length === 0) return null;
  const dernier = mots.length - 1;
  const finit = (place: number) => motQuiFinitUnePhrase(mots[place]!.texte);
  let debut = Math.min(dernier, Math.max(0, touche));
  let fin = debut;
  while (debut > 0 && !finit(debut - 1)) debut -= 1;
  while (fin < dernier && !finit(fin)) fin += 1;
  return { debut, fin };
}

/** Whichever end the finger dragged. */
export function selectionEntre(a: number, b: number): SelectionDuPassage {
  return { debut: Math.min(a, b), fin: Math.max(a, b) };
}

// ---------------------------------------------------------------------------
// The passage
// ---------------------------------------------------------------------------

export type ModeDuPassage = 'prose' | 'vers';

interface Choix {
  mots: readonly MotLu[];
  selection: SelectionDuPassage | null;
}

/** Mends a word that was cut at the end of a line. */
function joindreEnProse(texte: string, ligne: string): string {
  const estCoupe = /[A-Za-zÀ-ÿ]-$/.test(texte) && /^[a-zà-ÿ]/.test(ligne);
  return estCoupe ? texte.slice(0, -1) + ligne : `${texte} ${ligne}`;
}

export function passageChoisi({ mots, selection, mode = 'prose' }: Choix & { mode?: ModeDuPassage }): string {
  const lignes = new Map<number, string>();
  for (const { ligne, texte } of motsChoisis(mots, selection)) {
    const debut = lignes.get(ligne);
    lignes.set(ligne, debut === undefined ? texte : `${debut} ${texte}`);
  }
  if (lignes.size === 0) return '';
  return mode === 'vers' ? [...lignes.values()].join('\n') : [...lignes.values()].reduce(joindreEnProse);
}

/** What the passage looks like; null on a single line, where it makes no difference. */
export function modeParDefaut({
  lignes,
  mots,
  selection,
}: Choix & { lignes: readonly Pick<LigneDePageLue, 'fin'>[] }): ModeDuPassage | null {
  const choisies = [...new Set(motsChoisis(mots, selection).map(({ ligne }) => ligne))];
  if (choisies.length < 2) return null;
  const courtes = choisies.filter((ligne) => (lignes[ligne]?.fin ?? 1) < FIN_D_UN_VERS);
  return courtes.length * 2 > choisies.length ? 'vers' : 'prose';
}

/** The new text of the trace, and its cursor, after the passage. */
export interface PassagePose {
  texte: string;
  curseur: number;
}

export function poserLePassage({
  texte,
  curseur,
  passage,
}: {
  texte: string;
  curseur: number;
  passage: string;
}): PassagePose {
  const place = Number.isInteger(curseur) && curseur >= 0 && curseur <= texte.length ? curseur : texte.length;
  const [avant, apres] = [texte.slice(0, place), texte.slice(place)];
  const aLaFin = apres.trim() === '';
  let tete = avant;
  if (avant.trim() !== '') {
    if (aLaFin) tete += avant.endsWith('\n') ? '' : '\n';
    else tete += /\s$/.test(avant) ? '' : ' ';
  }
  tete += passage;
  const suite = aLaFin ? '' : (/^\s/.test(apres) ? '' : ' ') + apres;
  return { texte: tete + suite, curseur: tete.length };
}

// ---------------------------------------------------------------------------
// The number of the page
// ---------------------------------------------------------------------------

/** Before the mark itself. */
export function phraseDuRepereLu(repere: Pick<RepereDeLaPage, 'ou'> | null | undefined): string {
  return repere ? `Repère lu ${repere.ou} : ` : '';
}

/** The mark to give to the trace; null when it has its own, or when none was read. */
export function repereAPoser(
  repereDeLaTrace: string | null | undefined,
  lu: Pick<RepereDeLaPage, 'texte'> | null | undefined,
): string | null {
  return repereDeLaTrace?.trim() ? null : (lu?.texte ?? null);
}
