import { isRunningInExpoGo, requireOptionalNativeModule } from 'expo';
import { Platform } from 'react-native';
import { poserLaQuestion } from '../permission';

type Notifications = typeof import('expo-notifications');

export interface Canal {
  id: string;
  nom: string;
}

/** Loaded when needed: it throws at import where its native half is missing. */
function notifications(): Notifications {
  return require('expo-notifications');
}

export function estLa(): boolean {
  return !isRunningInExpoGo() && requireOptionalNativeModule('ExpoNotificationScheduler') !== null;
}

/** Read from the status: "granted" says yes even when the reader has switched the app's notifications off. */
export async function accordDonne(): Promise<boolean> {
  return (await notifications().getPermissionsAsync()).status === 'granted';
}

/** The channel comes first: since Android 13 the question doesn't show to a reader whose app has none. */
export async function demanderLeDroit(canal: Canal): Promise<boolean> {
  await poserLeCanal(canal);
  return (await poserLaQuestion(() => notifications().requestPermissionsAsync())).status === 'granted';
}

export async function toutAnnuler(): Promise<void> {
  await notifications().cancelAllScheduledNotificationsAsync();
}

export async function poserLeCanal(canal: Canal): Promise<void> {
  if (Platform.OS !== 'android') return;
  const { AndroidImportance, setNotificationChannelAsync } = notifications();
  await setNotificationChannelAsync(canal.id, { name: canal.nom, importance: AndroidImportance.DEFAULT });
}

/** It may come late on a phone that sleeps: exact alarms need a right that Android now refuses. */
export async function programmer(rappel: { texte: string; canal: string; quand: Date }): Promise<void> {
  const { SchedulableTriggerInputTypes, scheduleNotificationAsync } = notifications();
  await scheduleNotificationAsync({
    content: { body: rappel.texte },
    trigger: { type: SchedulableTriggerInputTypes.DATE, date: rappel.quand, channelId: rappel.canal },
  });
}

/** Told once: the answer is forgotten as soon as it is read. */
export function ouverteParUneReponse(): boolean {
  const { clearLastNotificationResponse, getLastNotificationResponse } = notifications();
  const ouverte = getLastNotificationResponse() !== null;
  if (ouverte) clearLastNotificationResponse();
  return ouverte;
}
