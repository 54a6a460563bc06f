import type { Appareil } from './device';
import { modulesDUnIPhone } from './iphone';
import { moduleNatif, REACT_NATIVE } from './modules';
import { imageArrive, nouvelleCapture, nouvellePhoto } from './pictures';
import { texteDe } from './reading';
import { DENSITE, ECRAN, fenetreDe, MARGES } from './screen';
import type { Ecran } from './views';

/** Animations that the phone runs by itself: they end in their time. */
function animations({ horloge }: Appareil) {
  type Fin = (resultat: object) => void;
  const enCours = new Map<number, { minuterie: number; finir: Fin }>();
  return {
    getValue: (_: number, dire: (valeur: number) => void) => dire(0),
    startAnimatingNode(
      id: number,
      _: number,
      plan: { iterations?: number; frames?: []; toValue?: number },
      finir: Fin,
    ) {
      if (plan.iterations === -1) return;
      const minuterie = horloge.apres((plan.frames?.length ?? 18) * 16, () => {
        enCours.delete(id);
        finir({ finished: true, value: plan.toValue, offset: 0 });
      });
      enCours.set(id, { minuterie, finir });
    },
    stopAnimation(id: number) {
      const animation = enCours.get(id);
      enCours.delete(id);
      horloge.annuler(animation?.minuterie);
      animation?.finir({ finished: false });
    },
  };
}

function tailles(appareil: Appareil) {
  const getSizeWithHeaders = async (adresse: string, entetes?: Record<string, string>) => {
    if (!(await imageArrive(appareil, adresse, entetes))) throw new Error(`No such picture: ${adresse}`);
    return { width: 400, height: 600 };
  };
  return { getSizeWithHeaders, getSize: (adresse: string) => getSizeWithHeaders(adresse) };
}

/** What React Native and its libraries find on Android alone. */
function modulesDAndroid(appareil: Appareil) {
  const { reglages } = appareil;
  const dialogue = (action: string) => ({
    async open() {
      const date = reglages.dateAChoisir;
      if (!date) return { action: 'dismissedAction' };
      return { action, timestamp: date.getTime(), utcOffset: -date.getTimezoneOffset() };
    },
  });
  const dessiner = (dessin: object, nom: string) => void appareil.widgets.set(nom, JSON.stringify(dessin));
  return {
    PlatformConstants: { reactNativeVersion: REACT_NATIVE, Version: 35, Release: '15' },
    DeviceInfo: { Dimensions: dimensions(reglages), isEdgeToEdge: true },
    StatusBarManager: { HEIGHT: MARGES.top, DEFAULT_BACKGROUND_COLOR: 0 },
    DeviceEventManager: {
      invokeDefaultBackPressHandler() {
        appareil.appQuittee = true;
      },
    },
    ShareModule: {
      async share({ message }: { message: string }) {
        appareil.partages.push({ texte: message });
        return { action: 'sharedAction' };
      },
    },
    IntentAndroid: {
      getInitialURL: async () => appareil.lienDeLActivite,
      openURL: async (adresse: string) => void appareil.liensOuverts.push(adresse),
    },
    AccessibilityInfo: {
      isReduceMotionEnabled: (dire: (oui: boolean) => void) => dire(false),
      isTouchExplorationEnabled: (dire: (oui: boolean) => void) => dire(reglages.lecteurDEcran),
      getRecommendedTimeoutMillis: (duree: number, dire: (duree: number) => void) =>
        dire(Math.max(duree, reglages.tempsPourAgir)),
      announceForAccessibility: (texte: string) => void appareil.annonces.push(texte),
    },
    HeadlessJsTaskSupport: {},
    RNCDatePicker: dialogue('dateSetAction'),
    RNCTimePicker: dialogue('timeSetAction'),
    RNCMaterialDatePicker: {},
    RNCMaterialTimePicker: {},
    AndroidWidget: {
      getWidgetInfo: async (widgetName: string) => [{ widgetName, widgetId: 1, width: 160, height: 160 }],
      drawWidgetById: dessiner,
    },
  };
}

/** In milliseconds: to draw a whole card and write it. */
const DUREE_D_UNE_CAPTURE = 1000;

function modulesDesBibliotheques(appareil: Appareil, ecran: Ecran) {
  const { fenetres, reglages } = appareil;
  const numeriser = async () => ({ status: 'success', scannedImages: [nouvellePhoto(appareil)] });
  return {
    RNCSafeAreaContext: { initialWindowMetrics: { insets: MARGES, frame: { x: 0, y: 0, ...fenetreDe(reglages) } } },
    RNSVGRenderableModule: {},
    RNSVGSvgViewModule: {},
    RNViewShot: {
      async captureRef(tag: number) {
        const vue = ecran.toutes().find((une) => une.tag === tag);
        if (!vue) throw new Error(`No view found with reactTag: ${tag}`);
        appareil.captures.push(texteDe(vue));
        await appareil.horloge.laisserPasser(DUREE_D_UNE_CAPTURE);
        return nouvelleCapture(appareil);
      },
    },
    DocumentScanner: { scanDocument: fenetres ? () => fenetres.choisir('the scanner', numeriser) : numeriser },
    TextRecognition: {
      async recognize() {
        const lines = reglages.texteDesPhotos.map((text, rang) => ({
          text,
          frame: { left: 100, top: 100 + 50 * rang, width: 1000, height: 40 },
          recognizedLanguages: [{ languageCode: 'fr' }],
        }));
        return { text: reglages.texteDesPhotos.join('\n'), blocks: lines.length > 0 ? [{ lines }] : [] };
      },
    },
  };
}

/** The screen as React Native tells of it, at first and after each change. */
export function dimensions({ tailleDesTextes, densite }: Appareil['reglages']) {
  const pixels = {
    width: ECRAN.width * DENSITE,
    height: ECRAN.height * DENSITE,
    scale: densite,
    fontScale: tailleDesTextes,
    densityDpi: densite * 160,
  };
  return { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels };
}

/** What React Native finds as `nativeModuleProxy`. */
export function modulesNatifs(appareil: Appareil, ecran: Ecran): object {
  const { reglages } = appareil;
  const animees = animations(appareil);
  let modeImpose = 'unspecified';
  const membres = {
    ...modulesDesBibliotheques(appareil, ecran),
    ...(reglages.iphone ? modulesDUnIPhone(appareil) : modulesDAndroid(appareil)),
    // A bundle for development wants to have come from a server.
    SourceCode: { scriptURL: 'http://localhost:8081/index.bundle?platform=android' },
    I18nManager: { isRTL: false, doLeftAndRightSwapInRTL: true },
    AppState: { initialAppState: 'active' },
    BlobModule: { BLOB_URI_SCHEME: 'content', BLOB_URI_HOST: null },
    Appearance: {
      getColorScheme: () => (modeImpose === 'unspecified' ? reglages.mode : modeImpose),
      setColorScheme(mode: string) {
        modeImpose = mode;
      },
    },
    ImageLoader: tailles(appareil),
    ExceptionsManager: { reportException: ({ message }: { message: string }) => appareil.signaler(message) },
    NativeMicrotasksCxx: {
      queueMicrotask: (faire: () => void) => void Promise.resolve().then(faire).catch(appareil.signaler),
    },
    NativeDOMCxx: { ...ecran.mesures(), isConnected: ecran.estMontree, linkRootNode: () => ({}) },
    NativeAnimatedModule: animees,
    NativeAnimatedTurboModule: animees,
    NativeReactNativeFeatureFlagsCxx: {},
    SoundManager: {},
    Networking: {
      clearCookies(dire: (oui: boolean) => void) {
        appareil.reseau.cookies.clear();
        dire(true);
      },
    },
    WebSocketModule: {},
    KeyboardObserver: {},
    DevSettings: {},
    LogBox: {},
  };
  const presents = Object.entries(membres).filter(([nom]) => !reglages.sans.includes(nom));
  const modules = new Map<string | symbol, object>(presents.map(([nom, un]) => [nom, moduleNatif(un)]));
  return new Proxy({}, { get: (_, nom) => modules.get(nom) ?? null });
}
