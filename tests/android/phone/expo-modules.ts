import { randomUUID } from 'node:crypto';
import type { Appareil } from './device';
import { systemeDeFichiers } from './files';
import { Emetteur, moduleNatif } from './modules';
import { moduleFetch, transferts } from './network';
import { modulesDesImages } from './pictures';
import { moduleAudio, moduleDeLaParole } from './sound';
import { moteurSQLite } from './sqlite';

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

function modulesDuPartage(appareil: Appareil) {
  const { disque, reglages } = appareil;
  return {
    ExpoSharing: {
      isAvailableAsync: async () => true,
      async shareAsync(adresse: string, { mimeType }: { mimeType?: string }) {
        const nom = decodeURIComponent(adresse.slice(adresse.lastIndexOf('/') + 1));
        appareil.partages.push({ nom, type: mimeType, octets: disque.octets(adresse), texte: disque.texte(adresse) });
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
        appareil.impressions.push(html);
        return { uri: disque.deposer('print.pdf', '%PDF-1.4'), numberOfPages: 1 };
      },
    },
    ExpoDocumentPicker: {
      async getDocumentAsync() {
        const choisi = reglages.fichierAChoisir;
        const assets = choisi && [{ name: choisi.nom, uri: disque.deposer(choisi.nom, choisi.contenu) }];
        return { canceled: !choisi, assets };
      },
    },
  };
}

/** What Expo's JavaScript finds as `globalThis.expo`. */
export function globalDExpo(appareil: Appareil, parUneNotification: boolean, relancer: () => void) {
  const { disque, reseau, secrets } = appareil;
  const position = async () => ({ coords: { latitude: 48.8566, longitude: 2.3522 } });
  const membres = {
    ...modulesDesImages(appareil),
    ...modulesDesNotifications(appareil, parUneNotification),
    ...modulesDuPartage(appareil),
    ExpoSQLite: moteurSQLite(appareil.bases),
    FileSystem: { ...systemeDeFichiers(disque), ...transferts(reseau, disque) },
    ExpoFetchModule: moduleFetch(reseau),
    ExpoAudio: moduleAudio(appareil),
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
  };
  const modules: Record<string, Emetteur> = { ExpoSpeechRecognition: moduleDeLaParole(appareil) };
  for (const [nom, un] of Object.entries(membres)) modules[nom] = moduleNatif(un);
  for (const nom of appareil.reglages.sans) delete modules[nom];

  return {
    modules,
    EventEmitter: Emetteur,
    NativeModule: Emetteur,
    SharedObject: Emetteur,
    SharedRef: Emetteur,
    uuidv4: randomUUID,
    reloadAppAsync: () => new Promise(relancer),
    // The camera's is the only view of Expo that the app draws.
    getViewConfig: () => ({
      validAttributes: { facing: true, barcodeScannerEnabled: true, barcodeScannerSettings: true },
      directEventTypes: Object.fromEntries(
        ['CameraReady', 'BarcodeScanned', 'MountError'].map((nom) => [`top${nom}`, { registrationName: `on${nom}` }]),
      ),
    }),
  };
}
