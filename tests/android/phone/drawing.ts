import { pathToFileURL } from 'node:url';
import { FICHIERS } from './fonts';
import { estUnDessin, type PageDeYoga } from './layout';
import type { Morceau } from './paragraphs';
import { HAUTEUR_DU_CLAVIER, MARGES } from './screen';
import {
  aplatir,
  estUnChamp,
  estUneFenetre,
  estUneListe,
  estUneRangeeQuiDefile,
  estUnInterrupteur,
  estUnParagraphe,
  type Proprietes,
  type Vue,
} from './tree';

const COINS = ['TopLeft', 'TopRight', 'BottomRight', 'BottomLeft'];
const COTES = ['Top', 'Right', 'Bottom', 'Left'];
const BOUTS_DE_TRAIT = ['butt', 'round', 'square'];
const ANGLES_DE_TRAIT = ['miter', 'round', 'bevel'];

const NOIR = 0xff000000;
const GRIS = 0xff888888;

const echapper = (texte: string) => texte.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('"', '&quot;');
const attributs = (valeurs: Proprietes) =>
  Object.entries(valeurs)
    .filter(([, valeur]) => valeur !== undefined && valeur !== null)
    .map(([nom, valeur]) => `${nom}="${echapper(String(valeur))}"`)
    .join(' ');
const style = (valeurs: Proprietes) =>
  Object.entries(valeurs)
    .filter(([, valeur]) => valeur !== undefined && valeur !== null && valeur !== '')
    .map(([nom, valeur]) => `${nom}:${typeof valeur === 'number' ? `${valeur}px` : valeur}`)
    .join(';');

/** Android counts a colour as one number, its opacity first. */
function couleur(valeur: unknown): string | undefined {
  if (typeof valeur !== 'number') return typeof valeur === 'string' ? valeur : undefined;
  const [opacite, rouge, vert, bleu] = [24, 16, 8, 0].map((bits) => (valeur >>> bits) & 255);
  return `rgba(${rouge},${vert},${bleu},${opacite! / 255})`;
}

interface Arret {
  color: number;
  position?: number | string;
}
interface Degrade {
  type: string;
  direction?: { type: string; value: string };
  shape?: string;
  position?: { left?: string; top?: string };
  colorStops: Arret[];
}
interface Ombre {
  inset?: boolean;
  offsetX: number;
  offsetY: number;
  blurRadius?: number;
  spreadDistance?: number;
  color?: number;
}

function degrade({ type, direction, shape, position, colorStops }: Degrade): string {
  const arrets = colorStops.map(
    ({ color, position: ou = '' }) => `${couleur(color)} ${ou}${typeof ou === 'number' ? 'px' : ''}`,
  );
  const sens =
    type === 'linear-gradient'
      ? `${direction?.value}${direction?.type === 'angle' ? 'deg' : ''}`
      : `${shape} at ${position?.left ?? '50%'} ${position?.top ?? '50%'}`;
  return `${type}(${[sens, ...arrets].join()})`;
}

const ombre = ({ inset, offsetX, offsetY, blurRadius = 0, spreadDistance = 0, color = NOIR }: Ombre) =>
  `${inset ? 'inset ' : ''}${offsetX}px ${offsetY}px ${blurRadius}px ${spreadDistance}px ${couleur(color)}`;

const liste = <Un>(valeur: unknown) => (Array.isArray(valeur) ? (valeur as Un[]) : []);

function transformation(props: Proprietes): string {
  return liste<object>(props.transform)
    .flatMap((geste) => Object.entries(geste))
    .filter(([geste]) => geste !== 'perspective')
    .map(([geste, valeur]) => {
      if (geste === 'matrix') return `matrix3d(${valeur})`;
      return `${geste}(${valeur}${geste.startsWith('translate') && typeof valeur === 'number' ? 'px' : ''})`;
    })
    .join(' ');
}

const bordDe = (props: Proprietes, endroits: string[], fin: string) =>
  endroits.map((endroit) => props[`border${endroit}${fin}`] ?? props[`border${fin}`]);

function apparence(props: Proprietes): string {
  const traits = bordDe(props, COTES, 'Width');
  const couleurs = bordDe(props, COTES, 'Color');
  return style({
    background: couleur(props.backgroundColor),
    'background-image': liste<Degrade>(props.experimental_backgroundImage).map(degrade).join(),
    'box-shadow': liste<Ombre>(props.boxShadow).map(ombre).join(),
    'border-style': traits.some(Boolean) ? (props.borderStyle ?? 'solid') : undefined,
    'border-width': traits.map((trait) => `${trait ?? 0}px`).join(' '),
    'border-color': couleurs.map((teinte) => couleur(teinte ?? NOIR)).join(' '),
    'border-radius': bordDe(props, COINS, 'Radius')
      .map((rayon) => (typeof rayon === 'string' ? rayon : `${rayon ?? 0}px`))
      .join(' '),
    opacity: props.opacity === undefined ? undefined : String(props.opacity),
    transform: transformation(props),
    'z-index': props.zIndex === undefined ? undefined : String(props.zIndex),
  });
}

/** A colour, or the number of a gradient. */
function encre(valeur: unknown): string | undefined {
  if (valeur === null) return 'none';
  const { type, payload, brushRef } = (valeur ?? {}) as { type?: number; payload?: number; brushRef?: string };
  return type === 1 ? `url(#${brushRef})` : couleur(payload);
}

const FORMES: Record<string, [balise: string, mesures: string[]]> = {
  RNSVGGroup: ['g', []],
  RNSVGPath: ['path', ['d']],
  RNSVGCircle: ['circle', ['cx', 'cy', 'r']],
  RNSVGEllipse: ['ellipse', ['cx', 'cy', 'rx', 'ry']],
  RNSVGRect: ['rect', ['x', 'y', 'width', 'height', 'rx', 'ry']],
  RNSVGLine: ['line', ['x1', 'y1', 'x2', 'y2']],
};

function forme({ nom, props, enfants }: Vue): string {
  const dedans = enfants.map(forme).join('');
  const [balise, mesures] = FORMES[nom] ?? [];
  if (!balise || !mesures) return dedans;
  const dessin = attributs({
    ...Object.fromEntries(mesures.map((mesure) => [mesure, props[mesure]])),
    fill: encre(props.fill),
    stroke: encre(props.stroke),
    'stroke-width': props.strokeWidth,
    'stroke-linecap': BOUTS_DE_TRAIT[Number(props.strokeLinecap)],
    'stroke-linejoin': ANGLES_DE_TRAIT[Number(props.strokeLinejoin)],
    'stroke-dasharray': props.strokeDasharray,
    'fill-opacity': props.fillOpacity,
    opacity: props.opacity,
    transform: props.matrix && `matrix(${props.matrix})`,
  });
  return `<${balise} ${dessin}>${dedans}</${balise}>`;
}

const PISTE = { cote: 6, hauteur: 14 };
const POUCE = { cote: 3, diametre: 20 };

/** As Android draws it. An iPhone calls its colours otherwise. */
function interrupteur(props: Proprietes, width: number, height: number): string {
  const { on = props.value, thumbTintColor, trackTintColor = on ? props.onTintColor : props.tintColor } = props;
  const rond = (mesures: Proprietes, largeur: number, hauteur: number, teinte: unknown) => {
    const place = { ...mesures, top: (height - hauteur) / 2, width: largeur, height: hauteur };
    return `<div style="${style({ ...place, 'border-radius': hauteur / 2, background: couleur(teinte ?? GRIS) })}"></div>`;
  };
  return (
    rond({ left: PISTE.cote }, width - 2 * PISTE.cote, PISTE.hauteur, trackTintColor) +
    rond({ [on ? 'right' : 'left']: POUCE.cote }, POUCE.diametre, POUCE.diametre, thumbTintColor)
  );
}

/** A screen as a page of HTML. Photos are grey, and the phone's own bars and keyboard lie over it. */
export class Dessin {
  constructor(
    private readonly page: PageDeYoga,
    private readonly decalageDe: (liste: Vue) => number,
  ) {}

  dessiner(racine: readonly Vue[], avecLeClavier: boolean): string {
    const polices = [...FICHIERS].map(
      ([nom, fichier]) => `@font-face { font-family: '${nom}'; src: url('${pathToFileURL(fichier)}') }`,
    );
    const fenetres = aplatir(racine).filter(estUneFenetre);
    const bande = (place: string, hauteur: number, teinte: string) =>
      `<div style="${place}:0;width:100%;height:${hauteur}px;background:${teinte}"></div>`;
    return `<!doctype html><meta charset="utf-8"><style>${polices.join('')}
      body { position: relative; width: ${this.page.fenetre.width}px; height: ${this.page.fenetre.height}px; margin: 0; overflow: hidden }
      div { position: absolute; box-sizing: border-box; isolation: isolate }
      /* Else the browser's own letters push smaller ones down, out of their line. */
      .texte { white-space: pre; font-size: 0 }
    </style>${[
      ...racine.map((vue) => this.boite(vue)),
      ...fenetres.flatMap(({ enfants }) => enfants.map((vue) => this.boite(vue))),
      bande('top', MARGES.top, '#f003'),
      bande('bottom', MARGES.bottom, '#f003'),
      avecLeClavier ? bande('bottom', HAUTEUR_DU_CLAVIER, '#567d') : '',
    ].join('')}`;
  }

  private boite(vue: Vue): string {
    // Each window is drawn by itself, over the rest.
    if (estUneFenetre(vue) || vue.props.display === 'none') return '';
    const { x: left, y: top, width, height } = this.page.cadreDe(vue);
    const rogne =
      estUnParagraphe(vue) || estUneListe(vue) || estUneRangeeQuiDefile(vue) || vue.props.overflow === 'hidden';
    const place = style({ left, top, width, height, overflow: rogne ? 'hidden' : undefined });
    // Android counts the place of what lies within from the outer edge of the border, a browser from the inner one.
    const [haut, , , gauche] = bordDe(vue.props, COTES, 'Width').map((trait) => -Number(trait ?? 0));
    const dedans = style({ left: gauche, top: haut, width, height });
    return `<div style="${place};${apparence(vue.props)}"><div style="${dedans}">${this.contenu(vue, width, height)}</div></div>`;
  }

  private contenu(vue: Vue, width: number, height: number): string {
    const { nom, props, enfants } = vue;
    if (estUnParagraphe(vue) || estUnChamp(vue)) return this.texte(vue);
    if (estUnDessin(vue)) {
      const { minX = 0, minY = 0, vbWidth = width, vbHeight = height, align } = props;
      const cadre = { width, height, viewBox: `${minX} ${minY} ${vbWidth} ${vbHeight}` };
      const tel = align === 'none' ? { preserveAspectRatio: 'none' } : {};
      return `<svg ${attributs({ ...cadre, ...tel })}>${enfants.map(forme).join('')}</svg>`;
    }
    if (nom.includes('Image') || nom.includes('Camera')) return '<div style="inset:0;background:#8883"></div>';
    if (estUnInterrupteur(vue)) return interrupteur(props, width, height);
    const dedans = enfants.map((enfant) => this.boite(enfant)).join('');
    if (!estUneListe(vue) && !estUneRangeeQuiDefile(vue)) return dedans;
    const decalage = { [estUneListe(vue) ? 'top' : 'left']: -this.decalageDe(vue) };
    return `<div style="${style({ width: '100%', height: '100%', ...decalage })}">${dedans}</div>`;
  }

  private texte(vue: Vue): string {
    const { lignes, haut, gauche, largeur } = this.page.composer(vue);
    const { textAlign, textAlignVertical, multiline, text, placeholderTextColor } = vue.props;
    const manque = this.page.cadreDe(vue).height - 2 * haut - lignes.reduce((total, { hauteur }) => total + hauteur, 0);
    const auMilieu = estUnChamp(vue) && !multiline && textAlignVertical !== 'top' ? manque / 2 : 0;
    const teinte = estUnChamp(vue) && !text ? (placeholderTextColor ?? GRIS) : undefined;
    return lignes
      .map(({ morceaux, haut: debut, hauteur }) => {
        const place = style({
          left: gauche,
          top: haut + debut + auMilieu,
          width: largeur,
          height: hauteur,
          'line-height': hauteur,
          'text-align': textAlign as string,
        });
        return `<div class="texte" style="${place}">${morceaux.map((un) => this.morceau(un, teinte)).join('')}</div>`;
      })
      .join('');
  }

  private morceau({ texte, style: { props, taille, ...lettres }, vue }: Morceau, teinte: unknown): string {
    if (vue) {
      const { width, height } = this.page.cadreDe(vue.vue);
      return `<span style="${style({ display: 'inline-block', position: 'relative', width, height })}">${this.boite(vue.vue)}</span>`;
    }
    const encreDesLettres = style({
      'font-family': `'${props.fontFamily}'`,
      'font-size': taille,
      'letter-spacing': lettres.entreLettres,
      color: couleur(teinte ?? props.color ?? NOIR),
      'font-variant': lettres.petitesCapitales ? 'small-caps' : undefined,
      'text-decoration': props.textDecorationLine,
    });
    return `<span style="${encreDesLettres}">${echapper(texte)}</span>`;
  }
}
