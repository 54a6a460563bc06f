import { type Police, policeDe } from './fonts';
import type { Affichage } from './screen';
import { agrandir } from './text-sizes';
import { estUnChamp, type Proprietes, type Vue } from './tree';

/** A text hands these down to the texts that it holds. */
const HERITEES = [
  'allowFontScaling',
  'color',
  'fontFamily',
  'fontSize',
  'fontVariant',
  'letterSpacing',
  'lineHeight',
  'maxFontSizeMultiplier',
  'textDecorationLine',
  'textTransform',
] as const;

const TAILLE_PAR_DEFAUT = 14;
/** The least that Android shrinks a text to that must fit its place. */
const TAILLE_MINIMALE = 4;

export interface Style {
  props: Proprietes;
  police: Police;
  /** In points, as all that follows. */
  taille: number;
  hauteurDeLigne?: number;
  entreLettres: number;
  petitesCapitales: boolean;
}

/** Letters of one style, or a view among them. */
export interface Morceau {
  texte: string;
  style: Style;
  largeur: number;
  vue?: { vue: Vue; hauteur: number };
}

/** What no line breaks apart, with the spaces that follow it. */
interface Mot {
  morceaux: Morceau[];
  /** Without its last spaces, which may hang over the edge. */
  largeur: number;
  finitLaLigne: boolean;
}

export interface Ligne {
  morceaux: Morceau[];
  haut: number;
  hauteur: number;
  /** From the top of the text to the line that its letters stand on. */
  base: number;
}

export interface Paragraphe {
  texte: string;
  lignes: Ligne[];
  largeur: number;
  hauteur: number;
  /** From the top to the line that the first letters stand on. */
  base: number;
  /** Words too long for a line, which Android breaks anywhere. */
  motsCoupes: string[];
}

/** Where a line may end, as ICU has it: after spaces, and after a hyphen or a slash within a word. */
const COUPURE = /\n|[ \t\u200b]+|(?<=[^\s])[-\u00ad\u2010\u2013/](?=\p{L})|\u2014(?=[\p{L}\d])/gu;
const ESPACES_DE_LA_FIN = /[ \t\n\u200b]+$/;

/** Stands for a view in the midst of a text. */
const VUE = '\ufffc';

/** Breaks texts into lines as Android does, on a phone that displays them so large. */
export class Composition {
  private readonly mots = new WeakMap<Vue, { texte: string; style: Style; mots: Mot[] }>();

  constructor(
    private readonly affichage: Affichage,
    private readonly tailleDe: (vue: Vue) => { width: number; height: number },
  ) {}

  auPixel(points: number, arrondir = Math.ceil): number {
    const { densite } = this.affichage;
    return arrondir(points * densite + (arrondir === Math.ceil ? -1e-3 : 1e-3)) / densite;
  }

  composer(vue: Vue, place: number): Paragraphe {
    const { texte, style, mots } = this.motsDe(vue);
    const { numberOfLines, multiline } = vue.props;
    const auPlus = estUnChamp(vue) && !multiline ? 1 : Number(numberOfLines) || Number.POSITIVE_INFINITY;
    let coupe = this.couper(mots, place);
    if (vue.props.adjustsFontSizeToFit) {
      const unPixel = 1 / this.affichage.densite;
      for (let taille = style.taille; coupe.lignes.length > auPlus && taille > TAILLE_MINIMALE; ) {
        taille -= unPixel;
        coupe = this.couper(reduire(mots, taille / style.taille), place);
      }
    }
    const { lignes, renvoie } = coupe;
    const posees = this.poser(lignes.length > auPlus ? this.abreger(lignes, auPlus, place) : lignes, style);
    const derniere = posees.at(-1)!;
    return {
      texte,
      lignes: posees,
      // A text that went on to another line is as wide as its place, however short its lines are.
      largeur: renvoie
        ? this.auPixel(place, Math.floor)
        : this.auPixel(Math.max(...posees.map(({ morceaux }) => largeurDes(morceaux)))),
      hauteur: derniere.haut + derniere.hauteur,
      base: posees[0]!.base,
      motsCoupes: coupe.motsCoupes.filter(({ ligne }) => ligne < auPlus).map(({ mot }) => mot),
    };
  }

  private styleDe(props: Proprietes, parent?: Proprietes): Style {
    const tout: Proprietes = { ...parent };
    for (const nom of HERITEES) if (props[nom] !== undefined && props[nom] !== null) tout[nom] = props[nom];
    const { fontSize = TAILLE_PAR_DEFAUT, lineHeight, letterSpacing = 0, maxFontSizeMultiplier = 0 } = tout;
    const permis = Number(maxFontSizeMultiplier) >= 1 ? Number(maxFontSizeMultiplier) : Number.POSITIVE_INFINITY;
    const fois = tout.allowFontScaling === false ? 1 : this.affichage.tailleDesTextes;
    const agrandie = (points: number) => Math.min(agrandir(points, fois), points * permis);
    return {
      props: tout,
      police: policeDe(tout.fontFamily),
      taille: this.auPixel(agrandie(Number(fontSize))),
      hauteurDeLigne: typeof lineHeight === 'number' ? this.auPixel(agrandie(lineHeight)) : undefined,
      entreLettres: agrandir(Number(letterSpacing), fois),
      petitesCapitales: Array.isArray(tout.fontVariant) && tout.fontVariant.includes('small-caps'),
    };
  }

  private largeurDe(texte: string, { police, taille, entreLettres, petitesCapitales }: Style): number {
    return police.mesurer(texte, petitesCapitales).largeur * taille + entreLettres * texte.length;
  }

  private morceauxDe(vue: Vue, style: Style): Morceau[] {
    return vue.enfants.flatMap((enfant): Morceau[] => {
      if (enfant.nom === 'RCTRawText') {
        return [{ texte: transformer(String(enfant.props.text ?? ''), style.props.textTransform), style, largeur: 0 }];
      }
      if (enfant.nom === 'RCTVirtualText' || enfant.nom === 'RCTText') {
        return this.morceauxDe(enfant, this.styleDe(enfant.props, style.props));
      }
      // Android makes the room for a view as large as it makes texts.
      const { width, height } = this.tailleDe(enfant);
      const { tailleDesTextes } = this.affichage;
      const dedans = { vue: enfant, hauteur: agrandir(height, tailleDesTextes) };
      return [{ texte: VUE, style, largeur: agrandir(width, tailleDesTextes), vue: dedans }];
    });
  }

  private motsDe(vue: Vue) {
    let connu = this.mots.get(vue);
    if (connu) return connu;
    const style = this.styleDe(vue.props);
    const contenu = String(vue.props.text || vue.props.placeholder || ' ');
    const morceaux = estUnChamp(vue) ? [{ texte: contenu, style, largeur: 0 }] : this.morceauxDe(vue, style);
    const entier = morceaux.map(({ texte }) => texte).join('');
    const fins = [...entier.matchAll(COUPURE)].map((coupure) => coupure.index + coupure[0].length);
    const mots: Mot[] = [];
    let debut = 0;
    for (const fin of new Set([...fins, entier.length])) {
      if (fin > debut || entier === '') mots.push(this.mot(morceaux, debut, fin));
      debut = fin;
    }
    connu = { texte: entier, style, mots };
    this.mots.set(vue, connu);
    return connu;
  }

  /** What of these stands between the two places of the whole text. */
  private mot(tous: Morceau[], debut: number, fin: number): Mot {
    const morceaux: Morceau[] = [];
    let ici = 0;
    for (const { texte, style, vue, largeur } of tous) {
      const part = texte.slice(Math.max(0, debut - ici), Math.max(0, fin - ici));
      ici += texte.length;
      if (part) morceaux.push({ texte: part, style, vue, largeur: vue ? largeur : this.largeurDe(part, style) });
    }
    const dernier = morceaux.at(-1);
    const espaces = ESPACES_DE_LA_FIN.exec(dernier?.texte ?? '')?.[0] ?? '';
    const sansEspaces = espaces && dernier ? this.largeurDe(espaces, dernier.style) : 0;
    return {
      morceaux: morceaux.map((un) => ({ ...un, texte: un.texte.replace('\n', '') })),
      largeur: largeurDes(morceaux) - sansEspaces,
      finitLaLigne: espaces.endsWith('\n'),
    };
  }

  private couper(mots: Mot[], place: number) {
    const auPlus = place + 0.01;
    const motsCoupes: { mot: string; ligne: number }[] = [];
    let ligne: Morceau[] = [];
    const lignes = [ligne];
    let largeur = 0;
    let renvoie = false;
    const renvoyer = () => {
      ligne = [];
      lignes.push(ligne);
      largeur = 0;
    };
    for (const mot of mots) {
      if (largeur + mot.largeur > auPlus) {
        renvoie = true;
        if (ligne.length > 0) renvoyer();
      }
      let { morceaux } = mot;
      if (mot.largeur > auPlus && !morceaux.some(({ vue }) => vue)) {
        const entier = morceaux.map(({ texte }) => texte).join('');
        // A letter alone stays whole, and its ink may well fit a place that is too narrow for its width.
        if (entier.trim().length > 1) motsCoupes.push({ mot: entier.trim(), ligne: lignes.length - 1 });
        morceaux = this.lettresDe(morceaux);
      }
      for (const morceau of morceaux) {
        if (morceaux !== mot.morceaux && largeur + morceau.largeur > auPlus && ligne.length > 0) renvoyer();
        ligne.push(morceau);
        largeur += morceau.largeur;
      }
      if (mot.finitLaLigne) renvoyer();
    }
    return { lignes, motsCoupes, renvoie };
  }

  private lettresDe(morceaux: Morceau[]): Morceau[] {
    return morceaux.flatMap((morceau) =>
      morceau.vue
        ? [morceau]
        : [...morceau.texte].map((lettre) => ({
            texte: lettre,
            style: morceau.style,
            largeur: this.largeurDe(lettre, morceau.style),
          })),
    );
  }

  /** The last line that shows takes as many letters of the next ones as fit, and an ellipsis. */
  private abreger(lignes: Morceau[][], combien: number, place: number): Morceau[][] {
    const suite = this.lettresDe(lignes.slice(combien - 1).flat());
    const { style } = suite[0] ?? lignes[0]![0]!;
    const points = { texte: '…', style, largeur: this.largeurDe('…', style) };
    let largeur = points.largeur;
    const tenues = suite.findIndex((lettre) => {
      largeur += lettre.largeur;
      return largeur > place;
    });
    return [...lignes.slice(0, combien - 1), [...suite.slice(0, Math.max(0, tenues)), points]];
  }

  /** Gives each line its height, in whole pixels. */
  private poser(lignes: Morceau[][], leStyle: Style): Ligne[] {
    const { densite } = this.affichage;
    const enPixels = (points: number) => Math.round(points * densite);
    const styles = new Set(lignes.flat().map(({ style }) => style));
    // Each run of a text imposes its own line height on every line, the last one for good.
    const imposees = [...(styles.size > 0 ? styles : [leStyle])].flatMap(({ hauteurDeLigne }) => hauteurDeLigne ?? []);
    let bas = 0;
    return lignes.map((morceaux, rang) => {
      // Without a line height, the first and the last line have room for the typeface's tallest letters.
      const libre = imposees.length === 0;
      const [enTete, aLaFin] = [libre && rang === 0, libre && rang === lignes.length - 1];
      let dessus = Math.max(0, ...morceaux.map(({ vue }) => enPixels(vue?.hauteur ?? 0)));
      let dessous = 0;
      for (const { police, taille } of morceaux.length > 0 ? morceaux.map(({ style }) => style) : [leStyle]) {
        dessus = Math.max(dessus, enPixels((enTete ? police.sommet : police.ascendante) * taille));
        dessous = Math.max(dessous, enPixels((aLaFin ? police.fond : police.descendante) * taille));
      }
      for (const imposee of imposees) {
        const reste = enPixels(imposee) - dessus - dessous;
        // An iPhone takes what is missing from the top alone.
        const enBas = reste < 0 && this.affichage.iphone ? 0 : Math.floor(reste / 2);
        dessus += reste - enBas;
        dessous += enBas;
      }
      const haut = bas;
      bas += (dessus + dessous) / densite;
      return { morceaux, haut, hauteur: bas - haut, base: haut + dessus / densite };
    });
  }
}

const largeurDes = (morceaux: Morceau[]) => morceaux.reduce((total, { largeur }) => total + largeur, 0);

/** The same words in smaller letters. */
function reduire(mots: Mot[], part: number): Mot[] {
  return mots.map((mot) => ({
    ...mot,
    largeur: mot.largeur * part,
    morceaux: mot.morceaux.map(({ largeur, style, ...reste }) => ({
      ...reste,
      largeur: largeur * part,
      style: { ...style, taille: style.taille * part, entreLettres: style.entreLettres * part },
    })),
  }));
}

function transformer(texte: string, facon: unknown): string {
  if (facon === 'uppercase') return texte.toLocaleUpperCase('fr');
  if (facon === 'lowercase') return texte.toLocaleLowerCase('fr');
  return texte;
}
