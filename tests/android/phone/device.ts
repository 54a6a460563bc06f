import type { Affiche } from '../../../src/phone/device/widget-poster';
import { Horloge } from './clock';
import { Disque } from './files';
import { FenetresDuTelephone } from './iphone-windows';
import { Reseau, type Serveur } from './network';
import { type Affichage, DENSITE, TAILLE_DES_TEXTES } from './screen';
import { Bases } from './sqlite';

type Droit = 'camera' | 'micro' | 'notifications' | 'position' | 'photos';

/** Android asks again after one refusal, and never after the second. */
interface Reponse {
  refus: 0 | 1 | 2;
  granted: boolean;
  canAskAgain: boolean;
}

/** A file that another application lends: it has an address there, and no place on this phone. */
export interface Document {
  nom: string;
  contenu: string | Uint8Array;
  /** Milliseconds until all of it has come, as from a drive. */
  duree?: number;
  /** It comes through a pipe, whose length nobody knows. */
  parUnTuyau?: boolean;
  /** What is missing once it's picked: the whole file, deleted or no longer lent, or its end. */
  manque?: 'tout' | 'la fin';
}

/** How the phone is set, and what its reader will answer to it. All may change while a journey runs. */
export interface Reglages extends Affichage {
  /** Not an Android phone: it runs the other bundle. */
  iphone: boolean;
  mode: 'light' | 'dark';
  lecteurDEcran: boolean;
  /** Where the phone has been taken, such as "America/Montreal"; empty where it was. */
  fuseau: string;
  /** In milliseconds, the least that a message with something to do stays; 0 leaves it to the app. */
  tempsPourAgir: number;
  /** The reader says yes to every other right that is asked for. */
  refuse: Droit[];
  /** The next questions that they dismiss with a tap beside them, each of them once. */
  ecarte: Droit[];
  /** Questions that go away with the activity before anyone answers: Expo asks no other until the app starts anew. */
  sansReponse: Droit[];
  /** The phone ends the app while the reader picks a photo. */
  finieDansLesPhotos: boolean;
  /** Native modules that this phone lacks, such as "ExpoAudio". */
  sans: string[];
  /** The app runs inside the shell that shows a project without building it. */
  dansExpoGo: boolean;
  /** Its camera neither starts nor takes a photo. */
  cameraEnPanne: boolean;
  /** What the reader picks among the phone's files; nothing: they give up. */
  fichierAChoisir: Document | null;
  /** What they pick in the dialogs of days and hours; nothing: they give up. */
  dateAChoisir: Date | null;
  /** The lines that the phone reads on any photo. */
  texteDesPhotos: string[];
  /** What the phone hears in any recording. */
  paroles: string;
}

const REGLAGES: Reglages = {
  iphone: false,
  mode: 'light',
  tailleDesTextes: TAILLE_DES_TEXTES,
  densite: DENSITE,
  lecteurDEcran: false,
  fuseau: '',
  tempsPourAgir: 0,
  refuse: [],
  ecarte: [],
  sansReponse: [],
  finieDansLesPhotos: false,
  sans: [],
  dansExpoGo: false,
  cameraEnPanne: false,
  fichierAChoisir: null,
  dateAChoisir: null,
  texteDesPhotos: [],
  paroles: '',
};

/** Without a touch, the screen goes dark after so long. */
const AVANT_LA_NUIT = 30_000;

/** All of a phone that outlives a launch of the app, and all that the app handed to it. */
export class Appareil {
  /** Warnings, errors and rejections that nobody handled. Any left at the end of a journey fails it. */
  readonly fautes: string[] = [];
  readonly reglages: Reglages;
  readonly horloge: Horloge;
  readonly reseau: Reseau;
  readonly bases: Bases;
  /** An iPhone alone minds them. */
  readonly fenetres?: FenetresDuTelephone;
  readonly disque = new Disque(() => this.horloge.heure);
  readonly secrets = new Map<string, string>();
  private readonly reponses = new Map<Droit, Reponse>();

  /** Those still to come. */
  readonly notifications: { texte: string; quand: Date; canal: string }[] = [];
  /** A file is read as it is shared: the app may delete it afterwards. */
  readonly partages: { nom?: string; type?: string; octets?: Uint8Array; texte: string }[] = [];
  /** The text of each view that was captured. */
  readonly captures: string[] = [];
  /** The HTML of each PDF; empty for a blank one. */
  readonly impressions: string[] = [];
  /** Picked while nobody was there to take it; null when the reader picked nothing. */
  photoChoisie: Uint8Array | null = null;
  readonly photosRangees: string[] = [];
  readonly sonsJoues: string[] = [];
  /** What the reader typed. */
  readonly saisies: string[] = [];
  readonly liensOuverts: string[] = [];
  /** All that a screen reader would say without being asked. */
  readonly annonces: string[] = [];
  readonly affiches: Affiche[] = [];
  /** By the widget's name: its last drawing, as JSON. */
  readonly widgets = new Map<string, string>();
  pressePapiers = '';
  /**
   * The link that opened the app's activity, its place on the screen. Android hands it over for as long as there is
   * one: to scripts that start anew, and to an activity that is made again or comes back from the recent apps.
   */
  lienDeLActivite: string | null = null;
  /** The back button was left to Android, which leaves the app. */
  appQuittee = false;
  /** Each name stands for something that keeps the screen lit. */
  readonly veilleurs = new Set<string>();
  /** The screen is dark: to the app, that is another one in front. */
  dort = false;
  private nuit?: number;
  /** They pause while the app isn't in front. */
  readonly magnetos = new Set<{ suspendre(): void; reprendre(): void }>();

  constructor(moment: string, serveurs: Serveur[], reglages: Partial<Reglages>, bibliotheque?: Uint8Array) {
    this.reglages = { ...structuredClone(REGLAGES), ...reglages };
    this.horloge = new Horloge(new Date(moment).getTime(), this.signaler);
    this.reseau = new Reseau(serveurs, this.horloge);
    this.bases = new Bases(bibliotheque);
    if (this.reglages.iphone) this.fenetres = new FenetresDuTelephone(this.horloge);
    this.disque.onEcrit = (adresse) => {
      if (adresse.endsWith('/.widget.json')) this.affiches.push(JSON.parse(this.disque.texte(adresse)).affiche);
    };
  }

  signaler = (erreur: unknown): void => {
    const texte = String((erreur as Error | null)?.stack ?? erreur).slice(0, 1500);
    if (!this.fautes.includes(texte)) this.fautes.push(texte);
  };

  /** The running app is told that it left the foreground, or that it is back. */
  protected direLEtat(etat: 'background' | 'active'): void {
    for (const magneto of this.magnetos) {
      if (etat === 'active') magneto.reprendre();
      else magneto.suspendre();
    }
    if (etat === 'active') this.allumer();
  }

  /** A touch lights the screen, or keeps it lit for a while. */
  allumer(): void {
    this.horloge.annuler(this.nuit);
    this.nuit = this.horloge.apres(AVANT_LA_NUIT, () => {
      if (this.veilleurs.size > 0 || this.appQuittee) return;
      this.dort = true;
      this.direLEtat('background');
    });
    if (!this.dort) return;
    this.dort = false;
    this.direLEtat('active');
  }

  /** The two methods with which a library reads a right and asks for it. */
  droit(droit: Droit) {
    const lire = async () => {
      const reponse = this.reponses.get(droit);
      if (!reponse) return { granted: false, status: 'undetermined', canAskAgain: true };
      const { granted, canAskAgain } = reponse;
      return { granted, status: granted ? 'granted' : 'denied', canAskAgain };
    };
    const demander = async () => {
      this.direLEtat('background');
      if (this.reglages.sansReponse.includes(droit)) return new Promise<never>(() => {});
      this.reponses.set(droit, this.repondre(droit, this.reponses.get(droit)));
      this.direLEtat('active');
      return lire();
    };
    return { lire, demander };
  }

  private repondre(
    droit: Droit,
    { granted, refus }: Pick<Reponse, 'granted' | 'refus'> = { granted: false, refus: 0 },
  ) {
    if (granted || refus === 2) return { granted, refus, canAskAgain: granted };
    const ecarte = this.reglages.ecarte.indexOf(droit);
    if (ecarte >= 0) {
      this.reglages.ecarte.splice(ecarte, 1);
      // Expo takes it for a final no, unless the reader refused before.
      return { granted, refus, canAskAgain: refus === 1 };
    }
    if (!this.reglages.refuse.includes(droit)) return { granted: true, refus, canAskAgain: true };
    return { granted, refus: refus === 0 ? 1 : 2, canAskAgain: refus === 0 } as const;
  }
}
