import { CODES_CONNUS } from './catalogue-books';
import type { RelaisDuBanc } from './relay';

/** Something that a finger can use at this instant. */
export interface Prise {
  nom: string;
  /** Rows of one list share it: a hundred books must not crowd out the one button beside them. */
  famille: string;
  toucher?(longtemps: boolean): Promise<void>;
  taper?(texte: string, valider: boolean): Promise<void>;
}

export interface Regard {
  /** All that shows or is spoken in front. */
  texte: string;
  /** The first heading in front, if there is one. */
  titre: string | undefined;
  /** Nothing is open over the app's ground floor: back would leave the app. */
  auRezDeChaussee: boolean;
  prises: Prise[];
}

/** The app on a phone or in a browser, as the hand needs it. */
export interface Terrain {
  /** Throws once the app has complained. */
  regarder(): Promise<Regard>;
  retour(): Promise<void>;
  patienter(): Promise<void>;
  /** Looks closer at a page that is new to the hand; throws at what not everybody can read or use. */
  examiner?(): Promise<void>;
  /** What else may happen between two touches, by name. Each is handed a number from 0 to 1. */
  imprevus: Record<string, (hasard: number) => Promise<unknown>>;
}

/** The inspector shows stored JSON as it is, where a key may well hold null. */
const JAMAIS_ECRIT =
  /undefined|(?<!":)\bnull\b|NaN|Infinity|Invalid Date|\[object|native code|Cette page n’a pas pu s’afficher/;

const TEXTES = [
  '',
  '   ',
  'a',
  'zola',
  'La Mer',
  'Ana Sol',
  'Germinal',
  'L’été d’Œdipe 🌊',
  `%_'"\\ <b>&amp; $& (*`,
  'constructor',
  '__proto__',
  'Deux\nlignes',
  'Interminablement'.repeat(40),
  '0',
  '12',
  '-3',
  '1,5',
  '1987',
  '99999999999999999999',
  '31/02/2026',
  'bibli.exemple.fr',
  ...CODES_CONNUS.slice(0, 2),
];

export const ADRESSE_DE_LA_MAIN = 'hasard@exemple.fr';
export const LISTE_A_IMPORTER = `ISBN;Titre;Auteur;Statut\n${CODES_CONNUS[0]};;;Lu\n${CODES_CONNUS[3]};;;\n;La Mer;Ana Sol;Envie\n`;

const UN_LIVRE = [/^Livres/, /\. (Lu|À lire|En cours)[.,]/];
const UN_AUTEUR = [...UN_LIVRE, /Ouvrir sa fiche/];
const UNE_MAISON = [...UN_LIVRE, /Déplier$/, /^Maison/];
const UNE_VEINE = [/^Dans la même veine/, /^Oui$/];

/** From the ground floor to the wings that chance seldom reaches. A step that isn't there is skipped. */
const PISTES: RegExp[][] = [
  [...UN_LIVRE, ...UNE_VEINE],
  [...UN_AUTEUR, ...UNE_VEINE],
  [...UN_AUTEUR, /^Plus d’actions/],
  [...UNE_MAISON, /^Plus d’actions/],
  [...UN_LIVRE, /Déplier$/, /^Collection/],
  [...UN_LIVRE, /^Garder une trace/, /^(Voix|Photo)\. /],
  [/^Livres/, /^Ajouter un livre/, /^(Scanner|Photographier)/, /^Continuer/],
  [/^Livres/, /^Tes envies/, /^Plus d’options/],
  [/^Étagère/, /\. \d+ livres/, /^Plus d’options/],
  [/^Carnet/, /^(Citation|Note|Photo|Voix), \D/],
  [/^Accueil/, /^Cartographie/, /^Page \d+ sur/, /^Partager/],
  [/^Accueil/, /^Réglages/, /^Tes livres à l’abri/],
  [/^Accueil/, /^Réglages/],
];

/** Where back only asks a question, or has no effect, a button must say how to leave or go on. */
const SORTIE =
  /^(Abandonner|Quitter|Fermer|Ne pas |Jeter|Effacer|Supprimer|Terminé|Passer|Plus tard|Continuer|Commencer|Entrer|Annuler|Retour|Accueil)/;

/** What a thing to try is still worth, one page further away. */
const ESCOMPTE = 0.8;
const GESTES_POUR_SORTIR = 120;
const ENTRE_DEUX_SORTIES = 25;
const REGARDS_SUR_UNE_PAGE_BLANCHE = 30;

/** PAGELIN_SEED and PAGELIN_GESTURES send the hand elsewhere, or further. */
export function promenade(graine: number, gestes: number) {
  const { PAGELIN_SEED = 0, PAGELIN_GESTURES = gestes } = process.env;
  return { graine: graine + 100 * Number(PAGELIN_SEED), gestes: Number(PAGELIN_GESTURES) };
}

/** Numbers from 0 to 1, the same for the same seed (Mulberry32). */
function hasardDe(graine: number): () => number {
  let etat = graine;
  return () => {
    etat = (etat + 0x6d2b79f5) | 0;
    let bits = Math.imul(etat ^ (etat >>> 15), 1 | etat);
    bits ^= bits + Math.imul(bits ^ (bits >>> 7), 61 | bits);
    return ((bits ^ (bits >>> 14)) >>> 0) / 2 ** 32;
  };
}

const sansChiffres = (texte: string) => texte.replace(/\d+/g, '#').slice(0, 40);

/** A hand that touches and types at random, but is drawn to what it has tried least, and so gets far. */
export class MainAuHasard {
  /** By their heading, or else by their first control. */
  readonly lieux = new Set<string>();
  private readonly essais = new Map<string, number>();
  /** How much was left to try where a control last led. */
  private readonly promesses = new Map<string, number>();
  private readonly journal: string[] = [];
  private readonly hasard: () => number;

  constructor(
    private readonly terrain: Terrain,
    private readonly relais: RelaisDuBanc,
    private readonly graine: number,
  ) {
    this.hasard = hasardDe(graine);
  }

  /** Fails at the first fault, and tells the gestures that led there. */
  async errer(gestes: number): Promise<void> {
    try {
      await this.terrain.patienter();
      let regard = await this.regarder();
      let piste = Math.floor(this.hasard() * PISTES.length);
      while (this.journal.length < gestes) {
        for (let geste = 0; geste < ENTRE_DEUX_SORTIES; geste += 1) regard = await this.unGeste(regard);
        regard = await this.sortir(regard);
        if (this.hasard() < 0.7) regard = await this.suivre(regard, PISTES[piste++ % PISTES.length]!);
      }
    } catch (cause) {
      const derniers = this.journal.slice(-25).join('\n');
      throw new Error(`Seed ${this.graine}, gesture ${this.journal.length}:\n${derniers}\n\n${cause}`, { cause });
    } finally {
      if (process.env.PAGELIN_PLACES) console.log([...this.lieux].map((lieu) => `place: ${lieu}`).join('\n'));
    }
  }

  private async regarder(): Promise<Regard> {
    for (let fois = 0; fois < REGARDS_SUR_UNE_PAGE_BLANCHE; fois += 1) {
      const regard = await this.terrain.regarder();
      const faute = JAMAIS_ECRIT.exec(regard.texte);
      if (faute)
        throw new Error(`The page says: ${regard.texte.slice(Math.max(0, faute.index - 150), faute.index + 100)}`);
      if (/\p{L}/u.test(regard.texte) && regard.prises.length > 0) {
        const lieu = sansChiffres(regard.titre ?? `(${regard.prises[0]!.nom})`);
        if (!this.lieux.has(lieu)) await this.terrain.examiner?.();
        this.lieux.add(lieu);
        return regard;
      }
      await this.terrain.patienter();
    }
    throw new Error('The page stays blank, or has nothing to touch.');
  }

  private async unGeste(regard: Regard): Promise<Regard> {
    const sort = this.hasard();
    if (sort < 0.03) return this.faire(regard, 'back', () => this.terrain.retour());
    if (sort < 0.08) {
      const [nom, arriver] = this.parmi(Object.entries(this.terrain.imprevus));
      return this.faire(regard, nom, () => arriver(this.hasard()));
    }
    const prise = this.choisir(regard.prises);
    const cle = sansChiffres(prise.nom);
    this.essais.set(cle, (this.essais.get(cle) ?? 0) + 1);
    const suivant = await this.utiliser(regard, prise);
    const dejaLa = new Set(regard.prises.map(({ nom }) => sansChiffres(nom)));
    const apparues = suivant.prises.filter(({ nom }) => !dejaLa.has(sansChiffres(nom)));
    this.promesses.set(cle, ESCOMPTE * Math.max(0, ...this.attraits(apparues)));
    return suivant;
  }

  private utiliser(regard: Regard, { nom, toucher, taper }: Prise): Promise<Regard> {
    if (taper) {
      const texte = this.textePour(nom);
      const geste = `type ${JSON.stringify(texte.slice(0, 30))} into "${nom}"`;
      return this.faire(regard, geste, () => taper(texte, this.hasard() < 0.4));
    }
    const longtemps = this.hasard() < 0.06;
    return this.faire(regard, `${longtemps ? 'hold' : 'touch'} "${nom.slice(0, 70)}"`, () => toucher!(longtemps));
  }

  private async suivre(depart: Regard, piste: RegExp[]): Promise<Regard> {
    let regard = depart;
    for (const pas of piste) {
      const prises = regard.prises.filter(({ nom, toucher }) => toucher && pas.test(nom));
      if (prises.length > 0) regard = await this.utiliser(regard, this.parmi(prises));
    }
    return regard;
  }

  /** Back first; on a page that comes again, each of its ways out in turn. */
  private async sortir(depart: Regard): Promise<Regard> {
    const passages = new Map<string, number>();
    let regard = depart;
    for (let geste = 0; geste < GESTES_POUR_SORTIR; geste += 1) {
      if (regard.auRezDeChaussee) return regard;
      const page = regard.prises.map(({ nom }) => sansChiffres(nom)).join();
      const passage = passages.get(page) ?? 0;
      passages.set(page, passage + 1);
      const estUneQuestion = regard.prises.length <= 4;
      const sorties = regard.prises.filter(({ nom, toucher }) => toucher && (estUneQuestion || SORTIE.test(nom)));
      const sortie = [undefined, ...sorties][passage % (sorties.length + 1)];
      regard = sortie
        ? await this.utiliser(regard, sortie)
        : await this.faire(regard, 'back, to get out', () => this.terrain.retour());
    }
    throw new Error(`No way out of: ${regard.prises.map(({ nom }) => nom).join(' | ')}`);
  }

  private async faire({ titre }: Regard, geste: string, agir: () => Promise<unknown>): Promise<Regard> {
    this.journal.push(`  [${titre?.slice(0, 40) ?? ''}] ${geste}`);
    await agir();
    return this.regarder();
  }

  /** 1 for a control never tried; less for one that only leads to such a control, and little for the others. */
  private attraits(prises: Prise[]): number[] {
    const tailles = new Map<string, number>();
    for (const { famille } of prises) tailles.set(famille, (tailles.get(famille) ?? 0) + 1);
    return prises.map(({ nom, famille }) => {
      const cle = sansChiffres(nom);
      const essais = this.essais.get(cle) ?? 0;
      const attrait = essais === 0 ? 1 : (this.promesses.get(cle) ?? 0) / essais ** 0.25 + 0.15 / essais ** 0.5;
      return attrait / Math.max(1, tailles.get(famille)! / 8);
    });
  }

  private choisir(prises: Prise[]): Prise {
    const poids = this.attraits(prises).map((attrait) => attrait ** 1.5);
    let reste = this.hasard() * poids.reduce((somme, un) => somme + un);
    for (const [rang, prise] of prises.entries()) {
      reste -= poids[rang]!;
      if (reste < 0) return prise;
    }
    return prises.at(-1)!;
  }

  /** Chance alone would never get past the two fields that open an account. */
  private textePour(champ: string): string {
    const juste = { 'Adresse e-mail': ADRESSE_DE_LA_MAIN, 'Code reçu': this.relais.courriers.at(-1)?.code }[champ];
    return typeof juste === 'string' && this.hasard() < 0.8 ? juste : this.parmi(TEXTES);
  }

  private parmi<T>(choix: readonly T[]): T {
    return choix[Math.floor(this.hasard() * choix.length)]!;
  }
}
