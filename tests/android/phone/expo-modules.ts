import { randomUUID } from 'node:crypto';
import type { Appareil } from './device';
import { modulesDesDocuments } from './documents';
import { systemeDeFichiers } from './files';
import { FilDesModules } from './module-thread';
import { Emetteur, moduleNatif } from './modules';
import { moduleFetch, transferts } from './network';
import { modulesDesImages } from './pictures';
import { moduleAudio, moduleDeLaParole } from './sound';
import { moteurSQLite } from './sqlite';
import type { Ecran } from './views';

function modulesDesNotifications(appareil: Appareil, parUneNotification: boolean) {
  const { lire, demander } = appareil.droit('notifications');
  let reponse = parUneNotification ? { notification: { request: { content: {}, trigger: null } } } : null;
  type Declencheur = { timestamp: number; channelId: string };
  return {
    ExpoNotificationPermissionsModule: { getPermissionsAsync: lire, requestPermissionsAsync: demander },
    ExpoNotificationScheduler: {
      async scheduleNotificationAsync(id: string, { body }: { body: string }, { timestamp, channelId }: Declencheur) {
        appareil.notifications.push({ texte: body, quand: new Date(timestamp), canal: channelId });
        return id;
      },
      async cancelAllScheduledNotificationsAsync() {
        appareil.notifications.length = 0;
      },
    },
    ExpoNotificationsEmitter: {
      getLastNotificationResponse: () => reponse,
      clearLastNotificationResponse() {
        reponse = null;
      },
    },
    ExpoNotificationChannelManager: {},
    ExpoNotificationChannelGroupManager: {},
    ExpoNotificationCategoriesModule: {},
    ExpoNotificationPresenter: {},
    ExpoNotificationsHandlerModule: {},
    ExpoBackgroundNotificationTasksModule: {},
    NotificationsServerRegistrationModule: {},
    ExpoPushTokenManager: {},
    ExpoBadgeModule: {},
    ExpoApplication: {},
  };
}

/** In bytes. It is loaded in base 64, of which Android takes 20 MiB: it drops a larger page and prints a blank. */
const PAGE_IMPRIMEE_AU_PLUS = 15_500_000;

function modulesDuPartage(appareil: Appareil) {
  const { disque, fenetres } = appareil;
  return {
    ExpoSharing: {
      isAvailableAsync: async () => true,
      async shareAsync(adresse: string, { mimeType }: { mimeType?: string }) {
        const nom = decodeURIComponent(adresse.slice(adresse.lastIndexOf('/') + 1));
        appareil.partages.push({ nom, type: mimeType, octets: disque.octets(adresse), texte: disque.texte(adresse) });
        await fenetres?.partager();
      },
    },
    ExpoClipboard: {
      async setStringAsync(texte: string) {
        appareil.pressePapiers = texte;
        return true;
      },
    },
    ExpoPrint: {
      async printToFileAsync({ html }: { html: string }) {
        appareil.impressions.push(Buffer.from(html).length > PAGE_IMPRIMEE_AU_PLUS ? '' : html);
        return { uri: disque.deposer('print.pdf', '%PDF-1.4'), numberOfPages: 1 };
      },
    },
  };
}

/** What Expo's JavaScript finds as `globalThis.expo`. */
export function globalDExpo(appareil: Appareil, ecran: Ecran, parUneNotification: boolean, relancer: () => void) {
  const { disque, reseau, secrets } = appareil;
  const fil = new FilDesModules();
  const fichiers = systemeDeFichiers(disque);
  const { FileSystemFile, ...modulesDeDocuments } = modulesDesDocuments(appareil, fichiers, fil);
  const position = async () => ({ coords: { latitude: 48.8566, longitude: 2.3522 } });
  const membres = {
    ...modulesDesImages(appareil, ecran),
    ...modulesDesNotifications(appareil, parUneNotification),
    ...modulesDuPartage(appareil),
    ExpoSQLite: moteurSQLite(appareil.bases, appareil.signaler),
    ...modulesDeDocuments,
    FileSystem: { ...fichiers, FileSystemFile, ...transferts(reseau, disque, fil) },
    ExpoFetchModule: moduleFetch(reseau),
    ExpoAudio: moduleAudio(appareil),
    ExpoKeepAwake: {
      activate: async (nom: string) => void appareil.veilleurs.add(nom),
      async deactivate(nom: string) {
        if (appareil.veilleurs.delete(nom)) appareil.allumer();
      },
    },
    ExpoSecureStore: {
      getValueWithKeyAsync: async (cle: string) => secrets.get(cle) ?? null,
      setValueWithKeyAsync: async (valeur: string, cle: string) => void secrets.set(cle, valeur),
      deleteValueWithKeyAsync: async (cle: string) => void secrets.delete(cle),
    },
    ExpoNetwork: {
      async getNetworkStateAsync() {
        const { enLigne } = reseau;
        return { type: enLigne ? 'WIFI' : 'NONE', isConnected: enLigne, isInternetReachable: enLigne };
      },
    },
    ExpoLocation: {
      requestForegroundPermissionsAsync: appareil.droit('position').demander,
      getLastKnownPositionAsync: position,
      getCurrentPositionAsync: position,
    },
    ExponentConstants: { manifest: '{}', executionEnvironment: 'bare' },
    ExpoAsset: { downloadAsync: async () => disque.deposer('asset', 'asset') },
    ExpoFontLoader: { getLoadedFonts: () => [] },
    ExpoFontUtils: {},
    ExpoHaptics: {},
    ...(appareil.reglages.dansExpoGo && { ExpoGo: {} }),
  };
  const modules: Record<string, Emetteur> = { ExpoSpeechRecognition: moduleDeLaParole(appareil) };
  for (const [nom, un] of Object.entries(membres)) {
    fil.brancher(un);
    modules[nom] = moduleNatif(un);
  }
  for (const nom of appareil.reglages.sans) delete modules[nom];

  return {
    modules,
    EventEmitter: Emetteur,
    NativeModule: Emetteur,
    SharedObject: Emetteur,
    SharedRef: Emetteur,
    uuidv4: randomUUID,
    // It answers before these scripts have ended.
    reloadAppAsync: async () => relancer(),
    // The camera's is the only view of Expo that the app draws.
    getViewConfig: () => ({
      validAttributes: { facing: true, barcodeScannerEnabled: true, barcodeScannerSettings: true },
      directEventTypes: Object.fromEntries(
        ['CameraReady', 'BarcodeScanned', 'MountError'].map((nom) => [`top${nom}`, { registrationName: `on${nom}` }]),
      ),
    }),
  };
}
