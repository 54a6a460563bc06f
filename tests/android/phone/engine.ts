import { existsSync, readFileSync } from 'node:fs';
import { createContext, runInContext, Script } from 'node:vm';
import type { Appareil } from './device';
import { globalDExpo } from './expo-modules';
import { modulesNatifs } from './native-modules';
import { imageArrive } from './pictures';
import { Ecran } from './views';

const paquets = new Map<string, Script>();

function paquetPour(systeme: 'android' | 'iphone'): Script {
  const adresse = `build/${systeme}/app.js`;
  let paquet = paquets.get(adresse);
  if (!paquet) {
    if (!existsSync(adresse)) throw new Error(`No ${adresse}: run node scripts/${systeme}.mjs`);
    paquet = new Script(readFileSync(adresse, 'utf8'), { filename: adresse });
    paquets.set(adresse, paquet);
  }
  return paquet;
}

/** A new context has no global of Node nor of a browser, `crypto` among them. This takes away what else Hermes lacks. */
const COMME_HERMES = `
  delete Array.prototype.toSorted;
  delete Array.fromAsync;
  delete Object.groupBy;
  delete Map.groupBy;
  for (const nom of ['Segmenter', 'PluralRules', 'RelativeTimeFormat', 'ListFormat', 'DisplayNames']) delete Intl[nom];
  for (const nom of ['Iterator', 'WebAssembly', 'console']) delete globalThis[nom];
  {
    const iterateur = Object.getPrototypeOf(Object.getPrototypeOf([].values()));
    for (const nom of Object.getOwnPropertyNames(iterateur)) delete iterateur[nom];
  }
`;

/** The date formatter asks the phone where it is, while dates stay in the time zone in which the scripts started. */
const FUSEAU_DU_TELEPHONE = `{
  const { DateTimeFormat } = Intl;
  Intl.DateTimeFormat = function (langue, options) {
    return DateTimeFormat(langue, { timeZone: fuseauDuTelephone(), ...options });
  };
}`;

const AVERTISSEMENT = 2;

/** What opened the app, when it wasn't its icon. */
export interface Occasion {
  lien?: string;
  parUneNotification?: boolean;
  /** From the recent apps: its activity is given its old link again. */
  parLesRecentes?: boolean;
}

/** One run of the app's scripts, which may outlive the activity that they draw in. */
export interface Lancement {
  ecran: Ecran;
  emettre(nom: string, evenement: object): void;
  /** Draws the app from its start in a new activity, and answers what React Native calls its root. */
  dessiner(): number;
  /** The activity has ended. */
  effacer(racine: number): void;
}

function temps({ horloge }: Appareil) {
  const depart = horloge.maintenant;
  const ecoule = () => horloge.maintenant - depart;
  type Suite = (...valeurs: unknown[]) => void;
  return {
    setTimeout: (faire: Suite, duree: number, ...valeurs: unknown[]) => horloge.apres(duree, () => faire(...valeurs)),
    setInterval: (faire: Suite, duree: number) => horloge.chaque(duree, faire),
    requestAnimationFrame: (faire: Suite) => horloge.apres(16, () => faire(ecoule())),
    clearTimeout: horloge.annuler,
    clearInterval: horloge.annuler,
    cancelAnimationFrame: horloge.annuler,
    nativePerformanceNow: ecoule,
    Date: new Proxy(Date, {
      construct: (_, quand, classe) => Reflect.construct(Date, quand.length ? quand : [horloge.heure], classe),
      get: (_, nom) => (nom === 'now' ? () => horloge.heure : Reflect.get(Date, nom)),
    }),
  };
}

/** Runs Metro's bundle for this phone, with the real React Native, in a context that holds only what a phone gives it. */
export function demarrer(appareil: Appareil, parUneNotification: boolean, relancer: () => void): Lancement {
  const appelables = new Map<string, () => { emit: Lancement['emettre'] }>();
  const emettre: Lancement['emettre'] = (nom, evenement) =>
    appelables.get('RCTDeviceEventEmitter')?.().emit(nom, evenement);
  const ecran = new Ecran({
    horloge: appareil.horloge,
    affichage: appareil.reglages,
    saisies: appareil.saisies,
    emettre,
    imageArrive: (adresse, entetes) => imageArrive(appareil, adresse, entetes),
    cameraEnPanne: () => appareil.reglages.cameraEnPanne,
    parler: (texte) => void appareil.annonces.push(texte),
    fenetres: appareil.fenetres,
    signaler: appareil.signaler,
  });
  const contexte = createContext({
    ...temps(appareil),
    atob,
    btoa,
    TextEncoder,
    // Bytes pass between the app and the phone, and must be known as such on both sides.
    Uint8Array,
    ArrayBuffer,
    fuseauDuTelephone: () => appareil.reglages.fuseau || undefined,
    HermesInternal: { hasPromise: () => true, enablePromiseRejectionTracker() {} },
    RN$Bridgeless: true,
    RN$registerCallableModule: appelables.set.bind(appelables),
    __nativeComponentRegistry__hasComponent: () => true,
    nativeFabricUIManager: ecran.gestionnaire(),
    nativeModuleProxy: modulesNatifs(appareil, ecran),
    expo: globalDExpo(appareil, ecran, parUneNotification, relancer),
    nativeLoggingHook(message: string, niveau: number) {
      if (niveau >= AVERTISSEMENT) appareil.signaler(message);
    },
  });
  runInContext(COMME_HERMES, contexte);
  runInContext(FUSEAU_DU_TELEPHONE, contexte);
  paquetPour(appareil.reglages.iphone ? 'iphone' : 'android').runInContext(contexte);
  let racines = 1;
  return {
    ecran,
    emettre,
    dessiner() {
      racines += 10;
      ecran.montrer(racines);
      const parametres = `{ rootTag: ${racines}, initialProps: {}, fabric: true }`;
      runInContext(`RN$AppRegistry.runApplication('main', ${parametres})`, contexte);
      return racines;
    },
    effacer: (racine) => runInContext(`RN$stopSurface(${racine})`, contexte),
  };
}
