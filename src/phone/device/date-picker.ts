import { Platform, TurboModuleRegistry } from 'react-native';

type Dialogues = typeof import('@react-native-community/datetimepicker').DateTimePickerAndroid;

/** Only Android has these dialogs; on an iPhone the screens fall back on their own fields. */
export function estLa(): boolean {
  return Platform.OS === 'android' && TurboModuleRegistry.get('RNCDatePicker') !== null;
}

/** A dialog that fails once asked for says so too late to be answered: the reader sees that none came. */
function demander(options: Parameters<Dialogues['open']>[0]): boolean {
  if (!estLa()) return false;
  try {
    const dialogues: Dialogues = require('@react-native-community/datetimepicker').DateTimePickerAndroid;
    dialogues.open({ ...options, onError: () => {} });
    return true;
  } catch {
    return false;
  }
}

/** No when there is no dialog to open. */
export function choisirUnJour(demande: { ouvreSur: Date; auPlusTard: Date; onChoisi: (jour: Date) => void }): boolean {
  return demander({
    mode: 'date',
    value: demande.ouvreSur,
    maximumDate: demande.auPlusTard,
    firstDayOfWeek: 1,
    onValueChange: (_, jour) => demande.onChoisi(jour),
  });
}

/** No when there is no dialog to open. */
export function choisirUneHeure(demande: { ouvreSur: Date; onChoisie: (heure: Date) => void }): boolean {
  return demander({
    mode: 'time',
    value: demande.ouvreSur,
    is24Hour: true,
    onValueChange: (_, heure) => demande.onChoisie(heure),
  });
}
