import Yoga, {
  Align,
  type Config,
  Direction,
  Display,
  Edge,
  Errata,
  FlexDirection,
  Gutter,
  Justify,
  MeasureMode,
  type Node as Noeud,
  Overflow,
  PositionType,
  Wrap,
} from 'yoga-layout';
import type { Cadre, LigneDite, MiseEnPage } from './frames';
import { Composition } from './paragraphs';
import { type Affichage, fenetreDe } from './screen';
import { estUnChamp, estUneFenetre, estUnInterrupteur, estUnParagraphe, type Vue } from './tree';

type Regle = (noeud: Noeud, valeur: never) => unknown;
type Longueur = number | `${number}%`;

/** Hands on the value of Yoga that a word of a style stands for. */
const parmi =
  <Valeur>(valeurs: Record<string, Valeur>, poser: (noeud: Noeud, valeur: Valeur) => void): Regle =>
  (noeud, mot) => {
    const valeur = valeurs[mot];
    if (valeur !== undefined) poser(noeud, valeur);
  };

const ALIGNEMENTS = {
  auto: Align.Auto,
  'flex-start': Align.FlexStart,
  center: Align.Center,
  'flex-end': Align.FlexEnd,
  stretch: Align.Stretch,
  baseline: Align.Baseline,
  'space-between': Align.SpaceBetween,
  'space-around': Align.SpaceAround,
  'space-evenly': Align.SpaceEvenly,
};

const REPARTITIONS = {
  'flex-start': Justify.FlexStart,
  center: Justify.Center,
  'flex-end': Justify.FlexEnd,
  'space-between': Justify.SpaceBetween,
  'space-around': Justify.SpaceAround,
  'space-evenly': Justify.SpaceEvenly,
};

const DIRECTIONS = {
  column: FlexDirection.Column,
  'column-reverse': FlexDirection.ColumnReverse,
  row: FlexDirection.Row,
  'row-reverse': FlexDirection.RowReverse,
};

const BORDS = {
  '': Edge.All,
  Top: Edge.Top,
  Right: Edge.Right,
  Bottom: Edge.Bottom,
  Left: Edge.Left,
  Start: Edge.Start,
  End: Edge.End,
  Horizontal: Edge.Horizontal,
  Vertical: Edge.Vertical,
};

/** What each property of a style asks of Yoga. */
const REGLES = new Map<string, Regle>([
  ['width', (noeud, valeur: Longueur) => noeud.setWidth(valeur)],
  ['height', (noeud, valeur: Longueur) => noeud.setHeight(valeur)],
  ['minWidth', (noeud, valeur: Longueur | 'auto') => valeur !== 'auto' && noeud.setMinWidth(valeur)],
  ['minHeight', (noeud, valeur: Longueur | 'auto') => valeur !== 'auto' && noeud.setMinHeight(valeur)],
  ['maxWidth', (noeud, valeur: Longueur) => noeud.setMaxWidth(valeur)],
  ['maxHeight', (noeud, valeur: Longueur) => noeud.setMaxHeight(valeur)],
  ['aspectRatio', (noeud, valeur: number | string) => noeud.setAspectRatio(Number(valeur))],
  ['flex', (noeud, valeur: number) => noeud.setFlex(valeur)],
  ['flexGrow', (noeud, valeur: number) => noeud.setFlexGrow(valeur)],
  ['flexShrink', (noeud, valeur: number) => noeud.setFlexShrink(valeur)],
  ['flexBasis', (noeud, valeur: Longueur) => noeud.setFlexBasis(valeur)],
  ['flexDirection', parmi(DIRECTIONS, (noeud, valeur) => noeud.setFlexDirection(valeur))],
  [
    'flexWrap',
    parmi({ wrap: Wrap.Wrap, 'wrap-reverse': Wrap.WrapReverse }, (noeud, valeur) => noeud.setFlexWrap(valeur)),
  ],
  ['justifyContent', parmi(REPARTITIONS, (noeud, valeur) => noeud.setJustifyContent(valeur))],
  ['alignItems', parmi(ALIGNEMENTS, (noeud, valeur) => noeud.setAlignItems(valeur))],
  ['alignSelf', parmi(ALIGNEMENTS, (noeud, valeur) => noeud.setAlignSelf(valeur))],
  ['alignContent', parmi(ALIGNEMENTS, (noeud, valeur) => noeud.setAlignContent(valeur))],
  [
    'position',
    parmi({ absolute: PositionType.Absolute, static: PositionType.Static }, (noeud, valeur) =>
      noeud.setPositionType(valeur),
    ),
  ],
  ['display', parmi({ none: Display.None, contents: Display.Contents }, (noeud, valeur) => noeud.setDisplay(valeur))],
  [
    'overflow',
    parmi({ hidden: Overflow.Hidden, scroll: Overflow.Scroll }, (noeud, valeur) => noeud.setOverflow(valeur)),
  ],
  ['gap', (noeud, valeur: Longueur) => noeud.setGap(Gutter.All, valeur)],
  ['rowGap', (noeud, valeur: Longueur) => noeud.setGap(Gutter.Row, valeur)],
  ['columnGap', (noeud, valeur: Longueur) => noeud.setGap(Gutter.Column, valeur)],
  ...Object.entries(BORDS).flatMap(([bord, cote]): [string, Regle][] => [
    [`margin${bord}`, (noeud, valeur: Longueur) => noeud.setMargin(cote, valeur)],
    [`padding${bord}`, (noeud, valeur: Longueur) => noeud.setPadding(cote, valeur)],
    [`border${bord}Width`, (noeud, valeur: number) => noeud.setBorder(cote, valeur)],
  ]),
  ['inset', (noeud, valeur: Longueur) => noeud.setPosition(Edge.All, valeur)],
  ...(['Top', 'Right', 'Bottom', 'Left', 'Start', 'End'] as const).map((bord): [string, Regle] => [
    bord.toLowerCase(),
    (noeud, valeur: Longueur) => noeud.setPosition(BORDS[bord], valeur),
  ]),
]);

/** Android's own room within a field, which any padding of a style replaces. */
const MARGES_D_UN_CHAMP: [cote: Edge, marge: number, noms: string[]][] = [
  [Edge.Start, 4, ['padding', 'paddingHorizontal', 'paddingStart', 'paddingLeft']],
  [Edge.End, 4, ['padding', 'paddingHorizontal', 'paddingEnd', 'paddingRight']],
  [Edge.Top, 10, ['padding', 'paddingVertical', 'paddingTop']],
  [Edge.Bottom, 11, ['padding', 'paddingVertical', 'paddingBottom']],
];

const TAILLE_D_UN_INTERRUPTEUR = { width: 47, height: 27 };

/** It draws what it holds by itself. */
export const estUnDessin = ({ nom }: Vue) => nom.startsWith('RNSVGSvgView');

/** Lays the app out with the phone's own layout engine. What didn't change since the last time keeps its place. */
export class PageDeYoga implements MiseEnPage {
  readonly estSure = true;
  private affichage: Affichage = { tailleDesTextes: 0, densite: 0 };
  private config?: Config;
  private composition!: Composition;
  private racine: readonly Vue[] = [];
  private fond?: Noeud;
  private readonly noeuds = new Map<Vue, Noeud>();
  /** Texts that stand on the line of their neighbours. */
  private readonly surUneLigne = new Set<Vue>();

  disposer(racine: readonly Vue[], affichage: Affichage): void {
    const { tailleDesTextes, densite, iphone } = affichage;
    this.fond?.free();
    if (tailleDesTextes !== this.affichage.tailleDesTextes || densite !== this.affichage.densite) {
      this.liberer(this.racine, new Set());
      this.affichage = { tailleDesTextes, densite, iphone };
      this.config?.free();
      this.config = Yoga.Config.create();
      this.config.setUseWebDefaults(false);
      // Else it would round again, at each layout, what it rounded before: a text would lose a pixel, and its last letter.
      this.config.setPointScaleFactor(0);
      this.config.setErrata(Errata.All);
      this.composition = new Composition(this.affichage, (vue) => this.tailleEnLigne(vue));
    }
    const gardees = new Set<Vue>();
    const garder = (vue: Vue) => {
      if (this.noeuds.has(vue)) gardees.add(vue);
      else vue.enfants.forEach(garder);
    };
    racine.forEach(garder);
    this.liberer(this.racine, gardees);
    this.racine = racine;

    const { width, height } = this.fenetre;
    this.fond = Yoga.Node.createWithConfig(this.config!);
    this.fond.setWidth(width);
    this.fond.setHeight(height);
    for (const [rang, vue] of racine.entries()) this.fond.insertChild(this.noeudDe(vue, false), rang);
    this.fond.calculateLayout(width, height, Direction.LTR);
  }

  cadreDe(vue: Vue): Cadre {
    const noeud = this.noeuds.get(vue);
    if (!noeud) return { x: 0, y: 0, width: 0, height: 0 };
    const { left, top, width, height } = noeud.getComputedLayout();
    return { x: left, y: top, width, height };
  }

  /** A text as it stands on the screen, its lines `haut` below the top of its view and `gauche` from its side. */
  composer(vue: Vue) {
    const noeud = this.noeuds.get(vue)!;
    const bord = (cote: Edge) => noeud.getComputedPadding(cote) + noeud.getComputedBorder(cote);
    const [haut, gauche] = [bord(Edge.Top), bord(Edge.Left)];
    const largeur = noeud.getComputedWidth() - gauche - bord(Edge.Right);
    return { ...this.composition.composer(vue, largeur), haut, gauche, largeur };
  }

  lignesDe(vue: Vue): LigneDite[] {
    const { texte, lignes } = this.composer(vue);
    let fin = 0;
    return lignes.map(({ morceaux, haut, hauteur }) => {
      const debut = fin;
      for (const morceau of morceaux) fin += morceau.texte.length;
      // No line shows the break that ends it.
      if (texte[fin] === '\n') fin += 1;
      return { text: texte.slice(debut, fin), y: haut, height: hauteur };
    });
  }

  get fenetre() {
    return fenetreDe(this.affichage);
  }

  private liberer(vues: readonly Vue[], gardees: Set<Vue>): void {
    for (const vue of vues) {
      if (gardees.has(vue)) continue;
      const noeud = this.noeuds.get(vue);
      if (this.surUneLigne.delete(vue)) noeud?.freeRecursive();
      else noeud?.free();
      this.noeuds.delete(vue);
      this.liberer(vue.enfants, gardees);
    }
  }

  private noeudDe(vue: Vue, surLaLigne: boolean): Noeud {
    const connu = this.noeuds.get(vue);
    if (connu) return connu;
    const noeud = Yoga.Node.createWithConfig(this.config!);
    this.noeuds.set(vue, noeud);
    const { props, enfants } = vue;
    for (const nom in props) {
      const valeur = props[nom];
      if (valeur !== undefined && valeur !== null) REGLES.get(nom)?.(noeud, valeur as never);
    }
    if (estUneFenetre(vue)) {
      noeud.setPositionType(PositionType.Absolute);
      noeud.setWidth(this.fenetre.width);
      noeud.setHeight(this.fenetre.height);
    }

    if (estUnParagraphe(vue)) {
      const { alignSelf = 'auto' } = props;
      if (alignSelf === 'baseline' || (alignSelf === 'auto' && surLaLigne)) this.poserSurLaLigne(vue, noeud);
      else this.mesurer(vue, noeud, ({ hauteur }) => hauteur);
    } else if (estUnChamp(vue)) {
      for (const [cote, marge, noms] of MARGES_D_UN_CHAMP) {
        if (noms.every((nom) => props[nom] === undefined)) noeud.setPadding(cote, marge);
      }
      this.mesurer(vue, noeud, ({ hauteur }) => hauteur);
    } else if (estUnInterrupteur(vue)) {
      noeud.setMeasureFunc(() => TAILLE_D_UN_INTERRUPTEUR);
    } else if (!estUnDessin(vue)) {
      const enLigne = props.alignItems === 'baseline';
      for (const [rang, enfant] of enfants.entries()) noeud.insertChild(this.noeudDe(enfant, enLigne), rang);
    }
    return noeud;
  }

  private mesurer(vue: Vue, noeud: Noeud, hauteurDe: (texte: ReturnType<Composition['composer']>) => number): void {
    noeud.setMeasureFunc((largeur, mode) => {
      const texte = this.composition.composer(vue, mode === MeasureMode.Undefined ? Number.POSITIVE_INFINITY : largeur);
      return { width: mode === MeasureMode.Exactly ? largeur : texte.largeur, height: hauteurDe(texte) };
    });
  }

  /** Yoga's JavaScript can't ask a text for its baseline. It takes the foot of a view's first child for one. */
  private poserSurLaLigne(vue: Vue, noeud: Noeud): void {
    this.surUneLigne.add(vue);
    const parties = [
      ({ base }: { base: number }) => base,
      ({ base, hauteur }: { base: number; hauteur: number }) => hauteur - base,
    ];
    for (const [rang, hauteurDe] of parties.entries()) {
      const partie = Yoga.Node.createWithConfig(this.config!);
      this.mesurer(vue, partie, hauteurDe);
      noeud.insertChild(partie, rang);
    }
  }

  /** Of a view in the midst of a text. */
  private tailleEnLigne(vue: Vue): { width: number; height: number } {
    const noeud = this.noeudDe(vue, false);
    noeud.calculateLayout(undefined, undefined, Direction.LTR);
    return { width: noeud.getComputedWidth(), height: noeud.getComputedHeight() };
  }
}
