const UN_JOUR = 24 * 60;

/**
 * By how many minutes the hours of the scripts are off those of the phone. Hermes counts on in the time zone in which it
 * started, and nothing tells it of another; the date formatter asks the phone each time. When this changes, only new
 * scripts know what time it is.
 */
export function ecartAvecLeTelephone(): number {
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
