const UN_JOUR = 24 * 60;

/** By how many minutes the hours of the scripts are off those of the phone. */
function ecartAvecLeTelephone(): number {
  try {
    const maintenant = new Date();
    const heure = new Intl.DateTimeFormat('fr', { hour: 'numeric', minute: 'numeric', hourCycle: 'h23' });
    const [heures, minutes] = (heure.format(maintenant).match(/\d+/g) ?? []).map(Number);
    const ecart = (heures ?? 0) * 60 + (minutes ?? 0) - maintenant.getHours() * 60 - maintenant.getMinutes();
    return (ecart + UN_JOUR) % UN_JOUR;
  } catch {
    return 0;
  }
}

/** Measured before anything is drawn: the scripts may outlive many an activity, and a flight between two of them. */
const ECART_AU_DEPART = ecartAvecLeTelephone();

/**
 * Hermes counts on in the time zone in which it started, and nothing tells it of another; the date formatter asks the
 * phone each time. Only new scripts then know what time it is.
 */
export const lesHeuresSontDAilleurs = () => ecartAvecLeTelephone() !== ECART_AU_DEPART;
