/** The build of the phone's application reads it too. */
export const VERSION = '1.0.0';

/** "1.0.0" is told as "1.0"; the last figure only counts when it says something. */
export function versionLisible(version: string): string {
  const parts = version.split('.').filter((part) => part !== '');
  return (Number(parts[2]) === 0 ? parts.slice(0, 2) : parts).join('.');
}

export const LIGNE_DE_LA_VERSION = `Version ${versionLisible(VERSION)}`;

/**
 * "Pagelin/1.0.0 (https://…)"; empty without a page or an address to write to. Only plain letters and signs may stand in
 * a header: with any other, Android would send no request at all.
 */
export function nomDuProgramme(ouEcrire: string | undefined): string {
  const adresse = (ouEcrire ?? '').trim();
  const joignable = /^(?:https?:\/\/|[^@]+@)[^@]+\.[^@]+$/.test(adresse) && /^[!-'*-~]+$/.test(adresse);
  return joignable ? `Pagelin/${VERSION} (${adresse})` : '';
}
