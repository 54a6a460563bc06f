import { Platform } from 'react-native';

export interface Systeme {
  nom: 'android' | 'ios' | 'web';
  /** The API level on Android. */
  version: number;
  /** As the date formatter tells it, such as "fr-FR"; empty when it can't. */
  langue: string;
}

function langueDuTelephone(): string {
  try {
    return Intl.DateTimeFormat().resolvedOptions().locale;
  } catch {
    return '';
  }
}

export const SYSTEME: Systeme = {
  nom: Platform.OS === 'ios' ? 'ios' : 'android',
  version: Number.parseFloat(String(Platform.Version)),
  langue: langueDuTelephone(),
};
