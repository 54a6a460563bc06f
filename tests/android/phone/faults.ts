import { estUnDessin, type PageDeYoga } from './layout';
import { texteDe } from './reading';
import { estUneFenetre, estUneListe, estUneRangeeQuiDefile, estUnParagraphe, type Vue } from './tree';

/** In points: what no eye sees. */
const TOLERANCE = 0.7;

/** Punctuation that belongs to the line of a word. */
const SIGNES_AUTOUR = /^[^\p{L}\p{N}]+|[^\p{L}\p{N}]+$/gu;

/** A file or a column, whose name has no place to break at. */
const NOM_POUR_LES_MACHINES = /\p{Ll}\p{Lu}|[\p{L}\d][._]\p{L}/u;

/** No word of the language has more letters: whoever wrote it left out the spaces. */
const LETTRES_AU_PLUS = 25;

/** "ce soir ?. Avec": a label made of parts, one of which ended by itself. */
const PONCTUATION_DOUBLE = /(?<!\.)[.?!…:;,]\s?\.(?!\.)/u;

/** What the views around one leave of it. */
interface Alentour {
  /** Where they begin, on the screen. */
  x: number;
  /** Between these two sides something can be seen. */
  gauche: number;
  droite: number;
  /** What lies beyond the side is there on purpose: the reader can move it into sight, or only a picture shows it. */
  deCote: boolean;
}

const estEffacee = ({ props }: Vue) => props.display === 'none' || props.opacity === 0;
const estUnBouton = ({ props }: Vue) => /^(button|link)$/.test(String(props.role ?? props.accessibilityRole));

const gestesDe = ({ props }: Vue) =>
  (Array.isArray(props.transform) ? props.transform : []).flatMap((un: object) => Object.entries(un));

/** Turned or drawn at another scale, on its way or for good: there, no measure tells what one sees. */
const estDeformee = (vue: Vue) =>
  gestesDe(vue).some(
    ([geste, valeur]) =>
      !geste.startsWith('translate') && Number.parseFloat(valeur) !== Number(geste.startsWith('scale')),
  );

/** What is wrong with a screen as the phone draws it, though each view does what it should. */
export class Relecture {
  private readonly fautes: string[] = [];

  /** A word that stands in one of `sansCoupure` may be too long for its line. */
  constructor(
    private readonly page: PageDeYoga,
    private readonly sansCoupure: readonly string[] = [],
  ) {}

  relire(racine: readonly Vue[]): string[] {
    const [fenetre, autre] = fenetresDans(racine);
    // One within another is that one's own question; two side by side can freeze a phone.
    if (fenetre && autre) this.fautes.push(`${this.citer(autre)} opens over the window ${this.citer(fenetre)}`);
    for (const vue of racine) this.relireLaVue(vue, this.ecran);
    return this.fautes.splice(0);
  }

  /** Around the app, and around each window over it. */
  private get ecran(): Alentour {
    return { x: 0, gauche: 0, droite: this.page.fenetre.width, deCote: false };
  }

  private relireLaVue(vue: Vue, autour: Alentour): void {
    if (vue.props['aria-live']) this.fautes.push(`Android doesn't know the aria-live of ${this.citer(vue)}`);
    if (PONCTUATION_DOUBLE.test(String(vue.props.accessibilityLabel ?? ''))) {
      this.fautes.push(`a sentence ends twice in "${vue.props.accessibilityLabel}"`);
    }
    if (estEffacee(vue) || estDeformee(vue) || estUnDessin(vue)) return;
    const { width } = this.page.cadreDe(vue);
    // What a finger has pushed aside counts where it comes from.
    const x = autour.x + this.page.cadreDe(vue).x;
    const rangeeACote = vue.props.position === 'absolute' && (x >= this.page.fenetre.width || x + width <= 0);
    const deCote = autour.deCote || rangeeACote || vue.props.role === 'slider';
    if (estUnParagraphe(vue)) this.relireLeTexte(vue);
    if (estUneListe(vue)) this.relireLaListe(vue);
    if ((estUnParagraphe(vue) && texteDe(vue)) || estUnBouton(vue)) {
      const depasse = x < autour.gauche - 1 || x + width > autour.droite + 1;
      const [debut, fin] = [x, x + width].map(Math.round);
      if (depasse && !deCote) {
        this.fautes.push(`${this.citer(vue)} lies beyond the side, from ${debut} to ${fin}`);
      }
    }

    const rogne = vue.props.overflow === 'hidden' || estUneListe(vue) || estUneRangeeQuiDefile(vue);
    const dedans: Alentour = {
      x,
      gauche: rogne ? Math.max(autour.gauche, x) : autour.gauche,
      droite: rogne ? Math.min(autour.droite, x + width) : autour.droite,
      deCote: deCote || estUneRangeeQuiDefile(vue),
    };
    for (const enfant of vue.enfants) this.relireLaVue(enfant, estUneFenetre(vue) ? this.ecran : dedans);
  }

  private relireLeTexte(vue: Vue): void {
    const { lignes, motsCoupes, haut } = this.page.composer(vue);
    for (const mot of motsCoupes) {
      if (!this.peutSeCouper(vue, mot)) this.fautes.push(`the word "${mot}" is broken in ${this.citer(vue)}`);
    }
    const { height } = this.page.cadreDe(vue);
    let [dessus, dessous] = [0, 0];
    for (const { morceaux, base } of lignes) {
      for (const { texte, style, vue: dedans } of morceaux) {
        if (dedans) continue;
        const encre = style.police.mesurer(texte, style.petitesCapitales);
        dessus = Math.max(dessus, encre.dessus * style.taille - haut - base);
        dessous = Math.max(dessous, haut + base + encre.dessous * style.taille - height);
      }
    }
    // A phone draws no ink outside the view of a text.
    if (dessus > TOLERANCE) this.fautes.push(`${dessus.toFixed(1)} points are cut off the top of ${this.citer(vue)}`);
    if (dessous > TOLERANCE)
      this.fautes.push(`${dessous.toFixed(1)} points are cut off the feet of ${this.citer(vue)}`);
  }

  private peutSeCouper({ props }: Vue, mot: string): boolean {
    const lettres = mot.replace(SIGNES_AUTOUR, '');
    return (
      NOM_POUR_LES_MACHINES.test(lettres) ||
      lettres.length > LETTRES_AU_PLUS ||
      props.fontFamily === 'monospace' ||
      // There Android parts it between two syllables, with a hyphen.
      props.android_hyphenationFrequency === 'normal' ||
      this.sansCoupure.some((texte) => texte.includes(lettres))
    );
  }

  /** Of two lists that scroll, the outer one takes every drag unless the inner one asks for its own. */
  private relireLaListe(liste: Vue): void {
    if (liste.props.scrollEnabled === false || !this.deborde(liste)) return;
    for (const dedans of listesDans(liste.enfants)) {
      if (!dedans.props.nestedScrollEnabled && this.deborde(dedans)) {
        this.fautes.push(`the list of ${this.citer(dedans)} gets no finger within another list`);
      }
    }
  }

  private deborde(liste: Vue): boolean {
    const [contenu] = liste.enfants;
    return contenu !== undefined && this.page.cadreDe(contenu).height > this.page.cadreDe(liste).height + 1;
  }

  private citer(vue: Vue): string {
    return `"${(texteDe(vue) || String(vue.props.accessibilityLabel ?? vue.nom)).slice(0, 60)}"`;
  }
}

/** The outermost ones. */
function listesDans(vues: readonly Vue[]): Vue[] {
  return vues.flatMap((vue) => {
    if (estUneFenetre(vue)) return [];
    return estUneListe(vue) ? [vue] : listesDans(vue.enfants);
  });
}

/** The outermost ones. */
function fenetresDans(vues: readonly Vue[]): Vue[] {
  return vues.flatMap((vue) => (estUneFenetre(vue) ? [vue] : fenetresDans(vue.enfants)));
}
